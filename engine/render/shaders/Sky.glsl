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
uniform vec4 uMaterial[1];  // the mip level that is drawn, and how many radians it is blurred by

vec3 SkyWithClouds(vec3 direction) {
    vec3 above = normalize(vec3(direction.x, max(direction.y, 0.02), direction.z));
#ifdef CLOUDS
    vec4 cloud = CloudAt(above);
    return mix(SkyGradient(above), cloud.rgb, cloud.a);
#else
    return SkyGradient(above);
#endif
}

// The ragged dark line of land is what makes paint and chrome look like paint and chrome.
void main() {
    vec2 point = vPlace;
    float up = 1.0 - abs(point.x) - abs(point.y);
    if (up < 0.0) point = (1.0 - abs(point.yx)) * sign(point);
    vec3 direction = normalize(vec3(point.x, up, point.y));

    float blur = uMaterial[0].y;
    float ridge = 0.03 + 0.07 * textureLod(uNoise, vec2(atan(direction.x, direction.z) / TAU * 2.0, 0.3), uMaterial[0].x).r;
    vec3 ground = vec3(dot(uLand, vec3(0.62))) * vec3(1.0, 0.99, 0.97);
    vec3 land = mix(uLand * 0.5, ground, Ramp(0.02 + 2.0 * blur, -0.16 - blur, direction.y));
    vec3 aside = vec3(blur, 0, 0);
    vec3 sky = (SkyWithClouds(direction + aside.xyz) + SkyWithClouds(direction + aside.yxz - aside * 0.5) +
                SkyWithClouds(direction + aside.zyx - aside.yxz)) / 3.0;
    vec3 light = mix(land, sky, Ramp(ridge - blur, ridge + blur, direction.y)) * uExposure;
    oColor = vec4(sqrt(light / (1.0 + light)), 1.0);
#ifdef HAS_MainTex
    vec4 given = texture(uMainTex, vPlace * 0.5 + 0.5, uMaterial[0].x > 0.0 ? 0.7 : 0.0);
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
