// Panes, and the rain on those that the driver looks out through.
VARYING vec4 vFromWithin;  // his own panes as he sees them: colour on the screen times cover, and that
flat VARYING float vIsDrivers;
flat VARYING vec3 vMist, vDropBelow, vDropAbove;  // colours on the screen

const float OWN_PANES = 0.8;

/// How far away a pane is, unless it is one that the driver looks out through: then up to OWN_PANES.
float BeyondCab(vec3 toEye) {
    return distance(vWorld, uEye) - (dot(vNormal, toEye) < 0.0 ? 2.5 : 0.0);  // the far end of his windscreen
}

/// Tint and mirroring hide what lies behind a pane, but hardly from the driver, who looks through it from within. Gives
/// its light and its cover.
vec4 Pane(vec3 color, vec3 diffuse, vec3 mirrored, float fresnel, vec3 toEye) {
    float tint = mix(1.0 - _WindowTransparency.x, 0.92, _WindowColor.a);
    float hides = mix(0.04 + 0.2 * _WindowColor.a, tint, Ramp(OWN_PANES, 2.5, BeyondCab(toEye)));
    hides += (1.0 - hides) * Saturate(fresnel * 1.6);
    vec3 own = mix(color * 0.10, _WindowColor.rgb * 0.2 * hides, _WindowColor.a) * diffuse;
    return vec4((mirrored * 1.5 + own) / hides + _EmissionColor.rgb, hides);
}

#ifdef VERTEX
/// What the driver looks through for hours changes so slowly that its corners will do.
void LookFromWithin() {
    const float BLUR = 0.12;  // so that what a corner mirrors stands for all round it
    vec3 toEye = normalize(uEye - vWorld), normal = normalize(vNormal);
    if (dot(normal, toEye) < 0.0) normal = -normal;
    // His cab keeps sun and lamps from the inner side.
    vec3 diffuse = mix(uAmbientDown, uAmbientUp, normal.y * 0.5 + 0.5) * vColor.a;
    vec3 fresnel = Fresnel(vColor.rgb, vFinish.z, vFinish.x, dot(normal, toEye)) * vFinish.y;
    vec3 mirrored = fresnel * Around(reflect(-toEye, normal), BLUR) * (0.15 + 0.85 * vColor.a);
    vec4 pane = Pane(vColor.rgb, diffuse, mirrored, fresnel.g, toEye);
    vFromWithin = vec4(Developed(pane.rgb), 1.0) * pane.a;
    vIsDrivers = float(BeyondCab(toEye) <= OWN_PANES);
    vMist = Developed(uHorizon * 0.8);
    vDropBelow = Developed(uHorizon * 1.5);
    vDropAbove = Developed(uLand * 0.6);
}

#elif defined(RAINY_PANE)
/// 0 right behind a wiper's blade, 1 where the rain has had time to cover the glass.
float Soaked() {
#ifdef HAS_DetailMask
    vec2 wiped = READ(uDetailMask, _DetailMask, vLocal.xy).rg;
    float share = wiped.r / max(wiped.g, 0.01), now = mod(_Float0.x, 2.0);
    float since = min(mod(now - share, 2.0), mod(now + share, 2.0));
    return since > _Float0.x ? 1.0 : 1.0 - wiped.g * _Intensity.x * (1.0 - since * 0.3);
#else
    return 1.0;
#endif
}

/// Drops, each a small lens that shows the sky upside down, and mist on glass that mirrors the sky: colour on the screen
/// and cover. The alpha of the pane's colour is how much of it there is.
vec4 RainOnPane() {
    float soaked = Soaked();
    vec4 water = vec4(vMist, (0.1 + 0.36 * _Blur.x * soaked) * _Color.a);
    for (int layer = 0; layer < 2; ++layer) {
        vec2 place = vec2(vLocal.x + vLocal.z, vLocal.y) * (layer == 0 ? 26.0 : 47.0);
        if (layer == 0) place.y = place.y * 0.8 + uTime * Square(Hash(vec2(floor(place.x), 3.0))) * 1.2;
        float luck = Hash(floor(place));
        if (luck > _Distort.x * 0.7 * soaked * soaked * _Color.a) continue;
        vec2 inDrop = (fract(place) - 0.3 - 0.4 * fract(luck * vec2(31.0, 57.0))) / (0.12 + 0.17 * fract(luck * 7.0));
        float fromMiddle = dot(inDrop, inDrop);
        if (fromMiddle > 1.0) continue;
        float drop = Ramp(1.0, 0.7, sqrt(fromMiddle)) * Ramp(1.0, 0.8, fract(luck * 13.0 + uTime * 0.12));
        float land = Ramp(-0.6, 0.5, inDrop.y);
        water = mix(water, vec4(mix(vDropBelow, vDropAbove, land * land * (0.5 + 0.5 * land)), 0.75), drop);
    }
    return water;
}
#endif
