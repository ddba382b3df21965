// Particles, halos, lines and text in the world. Colours are those of the screen, premultiplied.
#include "Frame.glsl"
#include "Air.glsl"

VARYING vec2 vUv;
VARYING vec4 vColor;
flat VARYING float vShape;

#ifdef VERTEX
#ifndef FALLING
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec2 aUv;
layout(location = 2) in vec4 aColor;
layout(location = 3) in float aShape;
#else
uniform vec4 uFall[5];
vec3 aPosition;
vec2 aUv;
vec4 aColor;
float aShape;

/// Makes the vertex from its number alone. Drops fill a box round the eye, and what leaves that on one side comes in on
/// the other. False if there is nothing to see of this one.
bool LetFall() {
    const float AHEAD = 0.42;       // of the box: most of it lies before the eye
    const float ROOFED = 2.0;       // metres round the eye that rain keeps out of: the cab
    const float THINNEST = 0.0007;  // radians: thinner drops would flicker
    vec3 box = uFall[0].xyz, fallen = uFall[1].xyz, velocity = uFall[2].xyz;
    float stretch = uFall[0].w, flutter = uFall[1].w;
    vec2 size = uFall[4].xy, speed = uFall[4].zw;

    vec2 drop = vec2(gl_VertexID / 6, 0);
    float own = Hash(drop), ownSpeed = mix(speed.x, speed.y, own), phase = 5.0 * TAU * own + 1.7 * uTime;
    vec3 place = vec3(Hash(drop + vec2(0, 1)), Hash(drop + vec2(0, 2)), Hash(drop + vec2(0, 3)));
    vec3 apart = vec3(sin(phase) * flutter, 0, cos(0.8 * phase) * flutter + ownSpeed * uTime);
    vec3 middle = AHEAD * uRayForward;
    vec3 fromEye = (fract(place + fallen + apart / box - middle) - 0.5 + middle) * box;
    float distance = length(fromEye);
    if (distance < ROOFED) return false;

    velocity.z += ownSpeed;
    float radius = 0.5 * mix(size.x, size.y, own) + THINNEST * distance;
    fromEye.y += 2.0 * radius;  // the wider, the higher: the ground would cut a veil of dust off in a straight line
    vec3 across = normalize(uRayRight), along = cross(uRayForward, across) * radius;
    if (stretch > 0.0) {
        along = velocity * 0.5 * stretch + normalize(velocity) * radius;
        across = normalize(cross(along, fromEye));
    }
    int corner = gl_VertexID % 6;
    aUv = vec2(22 >> corner & 1, 52 >> corner & 1);  // of two triangles
    aPosition = uEye + fromEye + across * radius * (2.0 * aUv.x - 1.0) + along * (1.0 - 2.0 * aUv.y);
    aColor = uFall[3] * Saturate(2.0 * (distance - ROOFED));
    aShape = uFall[2].w;
    return true;
}
#endif

void main() {
#ifdef FALLING
    if (!LetFall()) {
        gl_Position = vec4(0, 0, 2, 1);
        return;
    }
#endif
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
