// The whole sky: gradient, clouds, sun or moon, stars.
uniform sampler2D uClouds, uMoreClouds;

/// Colour and cover.
vec4 CloudAt(vec3 direction) {
    float height = pow(clamp(direction.y, 1e-4, 1.0), 0.5 * uCloudSize);
    vec2 uv = vec2(atan(direction.x, direction.z) / TAU - uCloudSide + 0.5, clamp(height, 0.002, 0.998));
    vec4 baked = textureLod(uClouds, uv, 0.0);
#ifdef TWO_CLOUDS
    vec4 more = textureLod(uMoreClouds, uv, 0.0);
    float covered = mix(baked.a, more.a, uCloudBlend);
    baked = vec4(mix(baked.rgb, more.rgb, more.a * uCloudBlend / max(covered, 1e-3)), covered);
#endif
    float silver = Square(Square(Square(max(dot(direction, uToGlow), 0.0)))) * (1.0 - baked.a) * uCloudLight.z * 3.0;
    vec3 lit = (mix(baked.r, baked.b, uLowSun) * uCloudLight.x * 0.62 + silver * 0.3) * uSkySun +
               baked.g * uCloudLight.y * (uAmbientUp * 1.15 + uHorizon * 0.22);
    lit = mix(vec3(Luminance(lit)), lit, uCloudLight.w) * uCloudTint;
    return vec4(lit, mix(baked.a, Ramp(0.3, 0.7, baked.a), uCloudCover.y) * uCloudCover.x);
}

vec3 BehindFog(vec3 color, float height) {
    float low = exp2(-8.0 * max(height, 0.0));
    return mix(mix(color, uPlainFog, uPlainFogShare * low), uVolumeColor, uVolumeAmount * low * low * 0.6);
}

vec3 Stars(vec3 direction) {
    vec3 turned = vec3(dot(direction.xy, uStarTurn), dot(direction.yx, uStarTurn * vec2(1, -1)), direction.z) * 170.0;
    vec3 cell = floor(turned);
    float luck = Hash(cell.xy + cell.z * vec2(1031, 0));
    float star = step(0.985, luck) * Ramp(0.27 * uStarSize, 0.0, length(turned - cell - 0.5));
    return vec3(star * (0.25 + fract(luck * 91.0)) * uStars * Ramp(0.02, 0.3, direction.y));
}

vec3 Heavens(vec3 direction) {
    vec3 above = vec3(direction.x, max(direction.y, 0.0), direction.z);
    float halo;
    vec3 color = SkyGradient(above, halo);
    color += uSkySun * uHalo * 0.5 * Square(Square(Square(halo)));

    vec3 fromDisc = direction - uToGlow;
    vec3 disc = uSkySun * uDisc * Ramp(uDiscEdges.y, uDiscEdges.x, length(fromDisc));
#ifdef NIGHT
    float seas = textureLod(uNoise, (fromDisc.xy + fromDisc.zz * vec2(1, 0)) / uDiscEdges.y * 0.23 + 0.3, 1.0).r;
    color += disc * (1.0 - uMoon * 0.72 * Ramp(0.42, 0.62, seas)) + Stars(direction);
#else
    color += disc;
#endif
#ifdef CLOUDS
    vec4 cloud = CloudAt(above);
    color = mix(color, cloud.rgb, cloud.a);
#endif
    return BehindFog(color, direction.y);
}
