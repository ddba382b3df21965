// The cloud that turns above a tornado, for a camera's backdrop: a dark lid that hangs down in rings round its middle.
uniform vec4 _CamPos, _CamRight, _CamUp, _CamForward, _AspectRatio, _FieldOfView, _TornadoPos;

const int STORM_LAYERS = 14;
const float STORM_FOOT = 205.0, STORM_LID = 520.0, STORM_RADIUS = 2100.0;  // metres

/// Billows, 0..1, wound into a spiral that turns as a whole.
float Billows(vec2 fromMiddle, float layer) {
    float turn = 0.6 * log(length(fromMiddle) + 90.0) - uTime * 0.07;
    vec2 uv = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * fromMiddle / 2600.0 + layer * 0.09;
    return 0.62 * textureLod(uNoise, uv, 0.0).r + 0.38 * textureLod(uNoise, uv * 2.7 + 0.4, 0.0).r;
}

/// The colour on the screen and its cover, for a place of the picture from -1 to 1.
vec4 Storm(vec2 place) {
    vec3 ray = _CamForward.xyz + (_CamRight.xyz * place.x * _AspectRatio.x + _CamUp.xyz * place.y) * _FieldOfView.x * 0.5;
    vec3 daylight = SkyGradient(normalize(ray * vec3(1, 0, 1)));
    vec4 sum = vec4(0);
    for (int i = 0; i < STORM_LAYERS; ++i) {
        float layer = float(i) / float(STORM_LAYERS - 1);
        float far = max(mix(STORM_FOOT, STORM_LID, layer) - _CamPos.y, 1.0) / max(ray.y, 0.004);
        vec2 fromMiddle = _CamPos.xz + ray.xz * far - _TornadoPos.xz;
        float billows = Billows(fromMiddle, layer);
        float outwards = length(fromMiddle) / mix(150.0, STORM_RADIUS, layer * layer * layer * 0.85 + layer * 0.15);
        float cover = Ramp(1.0, 0.55, outwards + (0.5 - billows) * 1.7) * mix(0.7, 1.0, layer);
        // Daylight gets in from the side: to the rim of each ring, and to the higher ones more.
        float lit = (0.3 + 0.5 * layer) * (0.2 + 1.3 * outwards * outwards) * Ramp(0.72, 0.3, billows);
        sum += (1.0 - sum.a) * cover * vec4(uZenith * 0.22 + mix(uZenith * 2.0, daylight, 0.16) * lit, 1.0);
    }
    return vec4(Film(sum.rgb / max(sum.a, 1e-3)), sum.a);
}
