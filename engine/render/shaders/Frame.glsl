// What is the same for a whole view. FrameUniforms.h is the other side of this block.
layout(std140) uniform Frame {
    mat4 uFromEyeToClip;
    mat4 uToShadow;
    vec4 uShadowScale[3];   // w: metres a texel
    vec4 uShadowOffset[3];  // w: 5 / the distance where all shadows end
    vec3 uCascadeEnds;  float uShadowStrength;
    vec3 uShadowEye;    float uTime;
    vec3 uEye;          float uExposure;
    vec3 uRayForward;   float uSaturation;
    vec3 uRayRight;     float uContrast;
    vec3 uRayUp;        float uNight;
    vec3 uToSun;        float uHalo;
    vec3 uSunColor;     float uHaloTightness;
    vec3 uToGlow;       float uReflectionShare;
    vec3 uSkySun;       float uMoon;
    vec3 uZenith;       float uWet;
    vec3 uHorizon;      float uSnow;
    vec3 uGlow;         float uDust;
    vec3 uLand;         float uMirrorHeight;
    vec3 uAmbientUp;    float uPolish;
    vec3 uAmbientDown;  float uFogDensity;
    vec3 uShadowTint;   float uFogFall;
    vec3 uLightTint;    float uPlainFogShare;
    vec3 uPlainFog;     float uVolumeAmount;
    vec3 uVolumeColor;  float uVolumeReach;
    vec3 uDisc;         float uStars;
    vec3 uCloudTint;    float uCloudBlend;
    vec3 uWind;         float uLowSun;
    vec3 uCoverTint;    float uCloudSide;
    vec2 uPixel;        vec2 uShadowTexel;
    vec2 uVolumeHeights;  vec2 uDiscEdges;
    vec2 uStarTurn;     float uStarSize;  float uCloudSize;
    vec4 uCloudLight;   // sunlight, skylight, scattering, saturation
    vec2 uCloudCover;   // opacity, sharpness
    float uGlint;       // a veiled sun makes no highlights
    float uClosed;      // 1: the whole sky is veiled, and shadows lie beneath things
    float uDetailScale;  // of all distances by which detail is chosen
};

uniform sampler2D uNoise;

const float TAU = 6.2831853;

float Square(float x) { return x * x; }
float Fifth(float x) { return x * Square(x * x); }
float Saturate(float x) { return clamp(x, 0.0, 1.0); }
float Luminance(vec3 color) { return dot(color, vec3(0.2126, 0.7152, 0.0722)); }
/// 0 to 1, of two whole numbers. Worked out in whole numbers, so that every driver gives the same.
float Hash(vec2 p) {
    uvec2 mixed = uvec2(ivec2(p)) * uvec2(1597334677u, 3812015801u);
    uint bits = (mixed.x ^ mixed.y) + 2654435769u;
    bits = (bits ^ (bits >> 15)) * 2246822519u;
    return float(bits >> 8) / 16777216.0;
}
vec3 Linear(vec3 screen) { return screen * screen * (0.8 + 0.2 * screen); }
/// Like smoothstep, with the edges in either order.
float Ramp(float from, float to, float x) {
    float t = Saturate((x - from) / (to - from));
    return t * t * (3.0 - 2.0 * t);
}

/// The film curve and grading that every lit colour ends in.
vec3 Developed(vec3 light) {
    // At a multisampled edge the light is extrapolated, also below 0, where the curve would make it white.
    vec3 c = max(light, 0.0) * uExposure;
    c = clamp(1.0329218 - (0.5794239 * c + 0.1446091) / (c * (2.43 * c + 0.59) + 0.14), 0.0, 1.0);
    float grey = Luminance(c);
    c = clamp(mix(vec3(grey), c, uSaturation) * mix(uShadowTint, uLightTint, grey), 0.0, 1.0);
    vec3 root = sqrt(c);
    c = root * 0.829 + sqrt(root) * 0.171;  // c to the power of 1 / 2.2, to the eye
    return (c - 0.5) * uContrast + 0.5;
}

#ifdef VERTEX
#define VARYING out

vec4 Project(vec3 fromEye) { return uFromEyeToClip * vec4(fromEye, 1.0); }
#else
#define VARYING in
out vec4 oColor;

/// How bright the lens leaves this pixel: less towards the picture's corners.
float Vignette() {
    vec2 aside = gl_FragCoord.xy * uPixel - 0.5;
    return 1.0 - 0.42 * dot(aside, aside);
}

vec3 Film(vec3 light) { return Developed(light) * Vignette(); }
#endif
