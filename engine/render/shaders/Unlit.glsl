// Meshes that take no light: their colours are those of the screen. The result is premultiplied.
#include "Frame.glsl"
#include "Air.glsl"
#include "Model.glsl"

VARYING vec3 vWorld, vNormal;
VARYING vec4 vColor;
VARYING vec2 vUv;

#ifdef VERTEX
void main() {
    gl_Position = Project(Place(vWorld, vNormal));
    vUv = aUv;
    vColor = vec4(aColor.rgb * sqrt(iPaint.rgb), aColor.a) * _Color * _TintColor;
    vColor.rgb *= _Intensity.x;
#if !defined(OPAQUE)
    vColor.a *= 1.0 - AirTo(vWorld).a;
#endif
}
#else
#ifdef STORM
#include "Storm.glsl"
#endif

void main() {
    vec4 color = vColor;
#ifdef HAS_MainTex
    color *= READ(uMainTex, _MainTex, vUv);
#endif
#if defined(CONE)
    float thickness = abs(dot(normalize(vNormal), normalize(uEye - vWorld)));
    color.a *= 0.11 * Square(thickness) * Square(1.0 - vUv.y) * Ramp(0.5, 3.0, distance(uEye, vWorld));
#elif defined(STORM)
    color *= Storm(vWorld.xy);
#endif

#if defined(OPAQUE)
    oColor = vec4(color.rgb, 1.0);
#elif defined(ADDITIVE)
    // Snow that is bright already gains less than asphalt, or it would burn out.
    vec3 light = color.rgb * color.a;
    oColor = vec4(light, min(max(light.r, max(light.g, light.b)), 1.0));
#else
    oColor = vec4(color.rgb * color.a, color.a);
#endif
}
#endif
