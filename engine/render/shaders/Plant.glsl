// Plants cover half the picture, so they are lit at their vertices: a pixel costs two texture reads.
#include "Frame.glsl"
#include "Air.glsl"
#include "Model.glsl"
#include "Light.glsl"

VARYING vec3 vWorld, vShaded, vSunlit;
VARYING vec3 vAir;
VARYING vec2 vUv;
flat VARYING float vLeaf;

#ifdef VERTEX
void main() {
    vec3 normal;
    vec3 fromEye = Place(vWorld, normal);
    normal = normalize(normal);
    bool leaf = int(aMade) == MADE_LEAF;
    vLeaf = leaf ? 1.0 : 0.0;
    vUv = aUv;

    vec3 color = aColor.rgb * aColor.rgb * _Color.rgb;
    if (leaf) color *= iPaint.rgb * (0.75 + 0.5 * textureLod(uNoise, vWorld.xz * 0.013, 0.0).g);
#ifdef WEATHER
    float level = normal.y + 0.25 * textureLod(uNoise, vWorld.xz * 0.11, 0.0).r - 0.12;
    float lying = Ramp(0.30, 0.70, level) * Ramp(0.3, 0.6, aColor.a);
    color = mix(mix(color * (1.0 - 0.25 * uWet), DUST_BROWN, lying * uDust * 0.4), SNOW_WHITE, lying * uSnow);
#endif

    vec3 shaded = mix(uAmbientDown, uAmbientUp, normal.y * 0.5 + 0.5) * aColor.a;
#if LAMPS > 0
    for (int lamp = 0; lamp < LAMPS; ++lamp) {
        vec3 toLamp;
        vec3 arriving = LampLight(lamp, vWorld, toLamp);
        shaded += arriving * (leaf ? 0.55 : 1.0) * (0.06 + 0.94 * max(dot(normal, toLamp), 0.0));
    }
#endif
    float toSun = dot(normal, uToSun), shinesThrough = vLeaf * 0.30 * max(-toSun, 0.0) * aColor.a;
    vec4 air = AirTo(vWorld);
    color *= 0.45 * (1.0 - air.a);
    vShaded = color * shaded;
    vSunlit = color * uSunColor * (max(toSun, 0.0) + shinesThrough);
    vAir = air.rgb * air.a;

    float sway = vLeaf * Saturate(aPosition.y * 0.4) * 0.02 * sin(uTime * 1.7 + dot(vWorld, vec3(0.9, 0.7, 1.3)));
    gl_Position = Project(fromEye + uWind * sway);
}
#else
uniform sampler2D uGreenery;

void main() {
    vec2 leaf = texture(uGreenery, vUv).rg;
    leaf.g = Saturate((leaf.g - 0.42) / max(fwidth(leaf.g), 0.05) + 0.5);
    leaf = mix(vec2(0.8, 1.0), leaf, vLeaf);
#ifdef MULTISAMPLED
    if (leaf.g < 0.1) discard;
#else
    if (leaf.g < 0.45) discard;
    leaf.g = 1.0;
#endif
    vec3 color = (vShaded + vSunlit * Sunlit(vWorld, uToSun, false)) * leaf.r + vAir;
    oColor = vec4(Film(color), leaf.g);
}
#endif
