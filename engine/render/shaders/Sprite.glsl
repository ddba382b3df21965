// Particles, halos, lines and text in the world. Colours are those of the screen, premultiplied.
#include "Frame.glsl"
#include "Air.glsl"

VARYING vec2 vUv;
VARYING vec4 vColor;
flat VARYING float vShape;

#ifdef VERTEX
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec2 aUv;
layout(location = 2) in vec4 aColor;
layout(location = 3) in float aShape;

void main() {
    gl_Position = Project(aPosition - uEye);
    vUv = aUv;
    vShape = aShape;
    vColor = aColor * (1.0 - AirTo(aPosition).a);
}
#else
uniform sampler2D uMainTex, uLetters;

void main() {
    vec2 fromMiddle = (vUv * 2.0 - 1.0) * vec2(1.0, vShape > 0.0 ? 1.0 : 0.0);
    float tightness = abs(vShape) * 1.4427, rim = exp2(-tightness);
    float cover = vShape == 0.0 ? 1.0 : max(exp2(-dot(fromMiddle, fromMiddle) * tightness) - rim, 0.0) / (1.0 - rim);
#ifdef LETTERS
    float outline = texture(uLetters, vUv).r, blur = max(fwidth(outline), 0.02);
    if (vShape < -99.0) cover = smoothstep(0.5 - blur, 0.5 + blur, outline);
#endif
    oColor = vColor * cover;
#ifdef HAS_MainTex
    vec4 picture = texture(uMainTex, vUv);
    oColor *= vec4(picture.rgb * picture.a, picture.a);
#endif
}
#endif
