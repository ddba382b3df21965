// The sky behind everything, or with REFLECTION the picture that polished things mirror.
#include "Frame.glsl"
#include "Air.glsl"

VARYING vec2 vPlace;

#ifdef VERTEX
void main() {
    vPlace = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4.0 - 1.0;
    gl_Position = vec4(vPlace, 1.0, 1.0);
}
#else
#include "Heavens.glsl"

#ifdef REFLECTION
uniform sampler2D uMainTex;

// The ragged dark line of land is what makes paint and chrome look like paint and chrome.
void main() {
    vec2 point = vPlace;
    float up = 1.0 - abs(point.x) - abs(point.y);
    if (up < 0.0) point = (1.0 - abs(point.yx)) * sign(point);
    vec3 direction = normalize(vec3(point.x, up, point.y));

    float ridge = 0.03 + 0.07 * textureLod(uNoise, vec2(atan(direction.x, direction.z) / TAU * 2.0, 0.3), 0.0).r;
    vec3 land = mix(uLand * 0.5, vec3(dot(uLand, vec3(0.62))) * vec3(1.0, 0.99, 0.97), Ramp(0.02, -0.16, direction.y));
    vec3 above = normalize(vec3(direction.x, max(direction.y, 0.02), direction.z));
    vec3 sky = SkyGradient(above);
#ifdef CLOUDS
    vec4 cloud = CloudAt(above);
    sky = mix(sky, cloud.rgb, cloud.a);
#endif
    vec3 light = mix(land, sky, Ramp(ridge - 0.015, ridge + 0.015, direction.y)) * uExposure;
    oColor = vec4(sqrt(light / (1.0 + light)), 1.0);
#ifdef HAS_MainTex
    vec4 given = textureLod(uMainTex, vPlace * 0.5 + 0.5, 0.0);
    oColor.rgb = mix(oColor.rgb, given.rgb, given.a);
#endif
}
#else
void main() {
    vec3 direction = normalize(uRayForward + uRayRight * vPlace.x + uRayUp * vPlace.y);
    float grain = (fract(dot(gl_FragCoord.xy, vec2(0.7548777, 0.5698403))) - 0.5) / 255.0;  // against bands
    oColor = vec4(Film(Heavens(direction)) + grain, 1.0);
}
#endif
#endif
