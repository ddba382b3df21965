// The inside of a cab. It is seen from an arm's length, so every surface has a grain, and it is lit through a band of
// windows, not by the open sky. Here Paint is varnished wood and Accent is woven carbon.

/// Metres along and across a surface of the mesh.
vec2 GrainPlace() { return abs(vLocalNormal.x) > 0.75 ? vLocal.zy : vec2(vLocal.x, vLocal.y + vLocal.z); }

/// Only the finest part of the noise, about -0.2 to 0.2. It fades with distance by itself.
vec4 Specks(vec2 place) { return texture(uNoise, place) - texture(uNoise, place + 1.0 / 128.0); }

float Veneer(vec2 place) {
    float rings = texture(uNoise, place * vec2(0.12, 0.9)).r * 17.0 + place.y * 30.0;
    float sharp = Ramp(0.6, 0.2, fwidth(rings));
    return 1.0 + sharp * (abs(fract(rings) - 0.5) - 0.25) * 1.3 + 1.6 * Specks(place * vec2(0.1, 2.0)).g;
}

float Twill(vec2 place) {
    vec2 threads = place / 0.007;
    float over = step(2.0, mod(floor(threads.x) + floor(threads.y), 4.0));
    return 1.0 + (over - 0.5) * 1.1 * Ramp(0.9, 0.4, fwidth(threads.x) + fwidth(threads.y) * 0.5);
}

void ApplyGrain(inout Surface surface) {
    vec2 place = GrainPlace();
    if (vMade == MADE_PAINT) surface.color *= Veneer(place);
    if (vMade == MADE_ACCENT) surface.color *= Twill(place);
    if (vMade != MADE_CLOTH && vMade != MADE_METAL && vMade != MADE_LEATHER) return;
    vec4 specks = Specks(place * (vMade == MADE_METAL ? vec2(0.15, 5.0) : vec2(3.2)));
    surface.color *= 1.0 + (vMade == MADE_LEATHER ? 0.7 : 0.55) * specks.w;
    if (vMade == MADE_LEATHER) {
        surface.normal = normalize(surface.normal + 0.5 * specks.xyz);
        surface.roughness = 0.42;
        surface.mirroring = 0.8;
    }
}

/// What a polished thing sees: the world through the windows ahead and beside, else the lining, lighter above.
vec3 AroundInCab(vec3 direction, float roughness, vec3 toEye) {
    float blur = 0.08 + 0.6 * roughness;
    float window = Ramp(-0.12 - blur, -0.12 + blur, direction.y) * Ramp(0.55 + blur, 0.55 - blur, direction.y) *
                   Ramp(0.55 + blur, 0.55 - blur, dot(direction.xz, toEye.xz));
    vec3 outside = Around(direction, roughness);
    float lining = Luminance(uAmbientUp) * (0.05 + 0.55 * Ramp(-0.4, 0.8, direction.y));
    return mix(vec3(lining), 1.5 * mix(outside, vec3(Luminance(outside)), 0.5), window);
}
