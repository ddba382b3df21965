// A picture thrown onto meshes that are drawn already: a stain, or a patch of light.
#include "Frame.glsl"
#include "Model.glsl"

uniform vec4 uDirection;

VARYING vec3 vInBox;
VARYING float vFacing;

#ifdef VERTEX
uniform mat4 uProjection;

void main() {
    vec3 world, normal;
    gl_Position = Project(Place(world, normal));
    vInBox = (uProjection * vec4(world, 1.0)).xyz;
    vFacing = -dot(normalize(normal), uDirection.xyz);
}
#else
void main() {
    if (any(greaterThan(abs(vInBox), vec3(1)))) discard;
    vec2 uv = vInBox.xy * vec2(0.5, -0.5) + 0.5;
    vec4 color = _Color * _TintColor;
#if defined(HAS_ShadowTex)
    color *= READ(uShadowTex, _ShadowTex, uv);
#elif defined(HAS_MainTex)
    color *= READ(uMainTex, _MainTex, uv);
#else
    color.a *= Ramp(1.0, 0.0, length(vInBox.xy));
#endif
#ifdef HAS_FalloffTex
    vec4 falloff = READ(uFalloffTex, _FalloffTex, vec2(vInBox.z * 0.5 + 0.5, 0.5));
    color.a *= falloff.r * falloff.a;
#endif
    color.a *= _Intensity.x * Ramp(0.0, 0.2, vFacing) * Ramp(1.0, 0.85, abs(vInBox.z));

#ifdef THROWN_LIGHT
    oColor = vec4(color.rgb * color.a, 0.0);
#else
    vec3 light = (uAmbientUp + uSunColor * max(-uDirection.y * uToSun.y, 0.0)) * 0.36;
    oColor = vec4(Film(Linear(color.rgb) * light), 1.0) * Saturate(color.a);
#endif
}
#endif
