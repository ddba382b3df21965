// Walls with windows, worked out for each pixel; Facades.h tells how a vertex chooses among them. Only NEAR_WALLS have
// depth, shutters, masonry and something behind the glass.
flat VARYING vec4 vOpening;  // half width and half height in fields, height of its middle, 0 square 1 round 2 pointed
flat VARYING vec4 vLights;   // share of lit rooms, floodlight, the wall's own luck, whether there is glass
#ifdef NEAR_WALLS
flat VARYING vec4 vDress;    // shutters, stone surround, glazing bars, height of a rail
flat VARYING vec4 vMasonry;  // stones in a metre along and up, strength of joints, difference between stones
flat VARYING vec4 vShutters;  // their colour; and what a shop shows: 0 shelves, 1 dummies, 2 tables
#endif

#ifdef VERTEX
const int CASEMENT = 1, FIRST_WITHOUT_GLASS = 11, PANE_OPENING = 14, SHOP_WINDOW = 15, SHELVES = 17;
const vec4 OPENINGS[20] = vec4[](
    vec4(0), vec4(0.22, 0.26, 0.52, 0), vec4(0.19, 0.26, 0.52, 0), vec4(0.21, 0.35, 0.46, 0), vec4(0.18, 0.35, 0.46, 0),
    vec4(0.21, 0.29, 0.52, 0), vec4(0.22, 0.30, 0.52, 1), vec4(0.21, 0.34, 0.52, 2), vec4(0.47, 0.22, 0.55, 0),
    vec4(0.33, 0.36, 0.48, 0), vec4(0.24, 0.42, 0.50, 0), vec4(0.08, 0.17, 0.55, 1), vec4(0.33, 0.40, 0.43, 1),
    vec4(0.35, 0.42, 0.45, 2), vec4(0.47, 0.42, 0.50, 0), vec4(0.42, 0.31, 0.45, 0), vec4(0.38, 0.42, 0.44, 1),
    vec4(0.42, 0.31, 0.45, 0), vec4(0.42, 0.31, 0.45, 0), vec4(0.42, 0.31, 0.45, 0));
const vec4 DRESSES[20] = vec4[](
    vec4(0), vec4(0, 1, 1, 0), vec4(1, 1, 1, 0), vec4(0, 1, 1, 0.27), vec4(1, 0.5, 1, 0.27),
    vec4(0, 1, 1, 0), vec4(0, 0.7, 1, 0), vec4(0, 0.3, 0.35, 0), vec4(0, 0, 0.6, 0),
    vec4(0, 0.3, 1, 0.33), vec4(0), vec4(0), vec4(0, 0.3, 0, 0),
    vec4(0, 0.3, 0, 0), vec4(0), vec4(0), vec4(0, 0.4, 0, 0),
    vec4(0), vec4(0), vec4(0));
const vec4 MASONRIES[5] = vec4[](
    vec4(0), vec4(0), vec4(2.6, 7, 0.22, 0.3), vec4(0, 4.5, -0.4, 0.08), vec4(0.8, 1.7, -0.22, 0.16));
const vec3 SHUTTERS[5] = vec3[](vec3(0.035, 0.10, 0.05), vec3(0.20, 0.03, 0.02), vec3(0.06, 0.11, 0.16),
                                vec3(0.11, 0.055, 0.025), vec3(0.03, 0.075, 0.06));

/// Gives the uv without its codes.
vec2 ChooseWall(int made, vec2 uv, vec3 color, vec3 normal) {
    ivec2 code = made >= MADE_FACADE && made <= MADE_SHOP ? clamp(ivec2(uv / 256.0 + 0.25), ivec2(0), ivec2(9, 19)) : ivec2(0);
    int opening = code.y > 0 ? code.y : made == MADE_CURTAIN ? PANE_OPENING : made == MADE_SHOP ? SHOP_WINDOW : CASEMENT;
    bool glazed = opening < FIRST_WITHOUT_GLASS || opening >= PANE_OPENING;
    float luck = fract(dot(color, vec3(913.7, 571.3, 337.1)));  // no two houses have quite the same colour
    vOpening = OPENINGS[opening];
    float flood = (code.x & 1) == 1 ? 1.0 : made == MADE_SHOP ? 0.25 : code.x > 0 ? 0.07 : 0.0;  // or the street's glow
    vLights = vec4(made == MADE_SHOP || !glazed ? 1.0 : 0.25 + 0.3 * luck, flood,
                   floor(luck * 40.0 + normal.x * 3.3 + normal.z * 7.3), glazed ? 1.0 : 0.0);
#ifdef NEAR_WALLS
    vDress = DRESSES[opening];
    vMasonry = MASONRIES[code.x >> 1];
    vShutters = vec4(SHUTTERS[int(luck * 4.99)], opening >= SHELVES ? opening - SHELVES : int(fract(luck * 31.0) * 2.6));
#endif
    return uv - vec2(code) * 256.0;
}
#else

/// 1 inside a rectangle, with edges one pixel soft.
float Within(vec2 fromMiddle, vec2 halfSize, vec2 perPixel) {
    vec2 inside = clamp((halfSize - abs(fromMiddle)) * perPixel + 0.5, 0.0, 1.0);
    return inside.x * inside.y;
}

#ifdef NEAR_WALLS
vec3 LayMasonry(vec3 color, vec2 along) {
    vec2 place = vec2(dot(vWorld.xz, along), vWorld.y) * vMasonry.xy;
    float pixel = fwidth(place.y);
    place.x += 0.5 * floor(place.y) + 0.25;
    vec2 inStone = fract(place);
    float joint = Saturate((0.14 - min(inStone.y, inStone.x * 2.5)) / max(pixel, 0.05) + 0.5) - 0.15;
    float stone = fract(dot(floor(place), floor(place).yx * 0.137 + 0.618)) - 0.5;
    return color * (1.0 + (joint * vMasonry.z + stone * vMasonry.w) * Saturate(1.6 - 3.0 * pixel));
}

/// Rows of goods on shelves, dummies in coats, or laid tables under hanging lamps.
vec3 ShopInside(vec2 place, float room, float sharp) {
    bool shelves = vShutters.w < 0.5, tables = vShutters.w > 1.5;
    vec2 grid = place * (shelves ? vec2(8.0 + 8.0 * room, 7) : vec2(tables ? 2.0 : 2.6, 1)) + vec2(room * 9.0, 0.5);
    vec2 inGrid = fract(grid) - 0.5;
    float luck = fract(dot(floor(grid), floor(grid).yx * 0.37 + vec2(0.618, 0.29)) + room), aside = abs(inGrid.x);
    vec3 tint = (0.08 + 0.7 * abs(fract(room * 3.0 + luck * 0.35 + vec3(0, 0.15, 0.4)) - 0.5)) * (0.3 + 1.3 * luck);

    vec3 goods = aside < 0.38 - 0.25 * inGrid.y * luck && inGrid.y < 0.5 * luck - 0.15 ? tint : vec3(0.34, 0.27, 0.18) * (0.75 - 0.8 * inGrid.y);
    goods = place.y > 0.13 ? vec3(0.36, 0.30, 0.22) : inGrid.y < -0.38 ? vec3(0.42, 0.35, 0.26) : goods;

    float coat = place.y > 0.085 ? -1.0 : place.y < -0.15 ? 0.04 : 0.11 + 0.6 * abs(place.y + 0.005) * luck;
    bool head = length(vec2(inGrid.x * 0.45, place.y - 0.11)) < 0.026;
    vec3 dummy = aside < coat ? tint * 0.6 : head ? vec3(0.2, 0.17, 0.14) : vec3(0.46, 0.42, 0.36) * (1.0 - 0.7 * aside);

    float toLamp = length(vec2(inGrid.x * 0.45, place.y - 0.17));
    vec3 table = vec3(0.36, 0.24, 0.13) * ((place.y < -0.03 ? 0.45 : 0.75) + Saturate(0.8 - toLamp * 5.0));
    bool chair = aside < 0.36 && aside > (place.y < -0.18 ? 0.2 : 0.325) && place.y < -0.07;
    bool legOrCord = aside < 0.012 && (place.y < -0.11 || place.y > 0.17);
    table *= chair || legOrCord ? 0.25 : 1.0;
    table = toLamp < 0.028 ? vec3(1.3, 1.0, 0.6) : abs(place.y + 0.11) < 0.012 && aside < 0.23 ? vec3(0.6, 0.55, 0.48) : table;

    vec3 seen = place.y < -0.25 ? vec3(0.12, 0.08, 0.05) : shelves ? goods : tables ? table : dummy;
    return mix(vec3(0.26, 0.21, 0.15), seen, sharp);
}
#endif

void DrawWall(inout Surface surface) {
    vec2 field = floor(vUv), place = vUv - field - vec2(0.5, vOpening.z), pixel = max(fwidth(vUv), 1e-4);
    vec2 perPixel = 1.0 / pixel, halfSize = vOpening.xy;
    float narrowing = 1.0 - Square(Saturate(place.y / halfSize.y * 1.8 - 0.8));
    halfSize.x *= vOpening.w > 1.5 ? narrowing : vOpening.w > 0.5 ? sqrt(narrowing) : 1.0;

    float coarse = max(pixel.x, pixel.y), sharp = Saturate(2.0 - 2.5 * coarse);
    float room = Hash((coarse > 0.7 ? floor(field / vec2(4, 2)) : field) + vLights.z);  // far rooms are lit in groups
    float glass = mix(3.6 * vOpening.x * vOpening.y, Within(place, halfSize, perPixel), sharp);
    float high = Saturate(0.5 + 0.5 * place.y / halfSize.y);
    bool shop = vMade == MADE_SHOP, office = vMade == MADE_CURTAIN;
    vec3 wall = surface.color, inside = vec3(0.26, 0.21, 0.15) * (0.6 + 0.6 * high);

#ifdef NEAR_WALLS
    vec3 toEye = uEye - vWorld;
    vec2 along = vec2(-surface.normal.z, surface.normal.x);
    vec2 slant = vec2(dot(toEye.xz, along), toEye.y) / max(dot(toEye, surface.normal), 0.01);
    vec2 set = place - clamp(slant * 0.055, -0.16, 0.16);  // where the ray meets the glass, a hand behind the wall
    float fine = Saturate(1.5 - 9.0 * coarse);
    wall = LayMasonry(wall, along);

    const vec3 STONE = vec3(0.56, 0.53, 0.47);
    float surround = Within(place, halfSize + vec2(0.04, 0.035), perPixel) * vDress.y * sharp;
    float belowSill = Within(place + vec2(0, halfSize.y + 0.055), vec2(halfSize.x + 0.05, 0.022), perPixel) * vDress.y;
    wall = mix(wall * (1.0 - 0.5 * belowSill * sharp), STONE, surround);
    float shutter = Within(vec2(abs(place.x) - halfSize.x * 1.6, place.y), halfSize * vec2(0.48, 1), perPixel);
    wall = mix(wall, vShutters.rgb * (1.0 + fine * (fract(place.y * 18.0) - 0.5)), shutter * vDress.x * sharp);

    vec2 bars = clamp((0.011 - abs(set - vec2(0, halfSize.y * 0.4))) * perPixel + 0.5, 0.0, 1.0);
    float beyondReveal = Within(set, halfSize, perPixel);
    float pane = Within(set, halfSize - 0.018 * vDress.z, perPixel) * (1.0 - max(bars.x, bars.y) * vDress.z * fine);
    vec3 reveal = wall * (set.y > halfSize.y ? 0.3 : 0.62);
    wall = mix(wall, mix(reveal, STONE * 1.1, beyondReveal * vDress.z), glass * sharp);
    glass *= mix(1.0, pane, sharp);

    float curtain = step(halfSize.x * (0.2 + fract(room * 11.0) - 0.25 * high), abs(set.x)) * vDress.y;
    inside = mix(inside, vec3(0.62, 0.52, 0.42) * (0.75 + 0.5 * fine * fract(set.x * 22.0)), curtain * vLights.w);
    if (shop) inside = ShopInside(place - clamp(slant * vec2(0.2, 0.08), -2.0, 2.0), room, fine);

    float rail = Within(place + vec2(0, halfSize.y - vDress.w * 0.5), vec2(halfSize.x + 0.04, vDress.w * 0.5), perPixel);
    rail *= step(0.01, vDress.w) * max(mix(0.4, step(fract(place.x * 20.0), 0.35), fine), step(vDress.w > 0.3 ? -1.0 : vDress.w - 0.025, place.y + halfSize.y));
    wall = mix(wall, vDress.w > 0.3 ? surface.color * 1.15 : vec3(0.015), rail);
    glass *= 1.0 - rail;
#endif

    // The glass of an office shows the sky in the wall's tint, each pane at a slightly different angle.
    vec3 sky = mix(uHorizon, uZenith, 0.2 + 0.25 * room + 0.2 * high);
    vec3 mirrored = sky * (office ? surface.color * 0.75 : vec3(0.035 * vLights.w * high));
    vec3 lamp = office ? vec3(2.6, 2.5, 2.0) : mix(vec3(4.4, 2.9, 1.4), vec3(3.4, 3.0, 2.4), fract(room * 17.0));
    float lit = shop ? 0.34 : step(room, vLights.x) * (0.25 + 0.75 * fract(room * 23.0));
    float piercing = 1.0 + 2.5 * vAir.a * vAir.a;  // lights are seen through haze that hides their house
    lit *= (0.3 + 0.7 * vLights.w) * piercing;
    surface.glow += (mirrored + inside * (lamp * RoomLight() * lit + (shop ? 0.16 : 0.0))) * glass;
    float flood = vLights.y * piercing * (1.0 - glass) * (0.8 + 0.3 * surface.normal.x - 0.5 * surface.normal.y);
    surface.glow += mix(wall, wall.ggg, 0.35) * RoomLight() * vec3(0.6, 0.44, 0.26) * flood;

    surface.color = mix(wall, vLights.w > 0.5 ? inside * inside * 0.55 + 0.006 : surface.color * 0.12, glass);
    surface.mirroring = mix(surface.mirroring, vLights.w, glass);
    surface.roughness = mix(surface.roughness, 0.06, glass * vLights.w);
}
#endif
