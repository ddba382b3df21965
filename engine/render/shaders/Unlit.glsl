// Meshes that take no light: their colours are those of the screen. The result is premultiplied.
#include "Frame.glsl"
#include "Air.glsl"
#include "Model.glsl"

VARYING vec3 vWorld, vNormal;
VARYING vec4 vColor;
VARYING vec2 vUv;
#ifdef CONE
VARYING vec2 vThickness;  // of the beam towards the eye, and of its light: their squares count
#endif

#ifdef VERTEX
void main() {
    gl_Position = Project(Place(vWorld, vNormal));
    vUv = aUv;
    vColor = vec4(aColor.rgb * sqrt(iPaint.rgb), aColor.a) * _Color * _TintColor;
    vColor.rgb *= _Intensity.x;
#if !defined(OPAQUE)
    vColor.a *= 1.0 - AirTo(vWorld).a;
#endif
#ifdef CONE
    vec3 toEye = uEye - vWorld;
    vThickness = vec2(dot(normalize(vNormal), normalize(toEye)), 1.0 - vUv.y);
    vColor.a *= 0.11 * Ramp(0.5, 3.0, length(toEye));
    vColor = vec4(vColor.rgb * vColor.a, max(vColor.r, max(vColor.g, vColor.b)) * vColor.a);
#endif
}
#else
#ifdef STORM
#include "Storm.glsl"
#endif

#ifdef CONE
void main() { oColor = vColor * Square(vThickness.x * vThickness.y); }  // it covers the picture more than once
#else
void main() {
    vec4 color = vColor;
#ifdef HAS_MainTex
    color *= READ(uMainTex, _MainTex, vUv);
#endif
#ifdef STORM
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
#endif
