// Moving light and dark areas on the water.
uniform vec4 _LightColor = vec4(1);

vec4 Surface()
{
    vec2 at = place.xz;
    float wave = sin(at.x * 1.9 + at.y * 0.7 + seconds * 0.8)
        + sin(at.y * 2.3 - at.x * 1.1 - seconds * 0.6)
        + 0.6 * sin((at.x + at.y) * 3.7 + seconds * 1.1);
    float rim = 1.0 - smoothstep(0.05, 0.1, abs(wave - 1.45)), light = smoothstep(1.4, 1.45, wave), depth = smoothstep(-0.9, -1.0, wave);
    return Lit(vec4(mix(colour.rgb * (1.0 - 0.07 * depth), _LightColor.rgb, max(0.7 * rim, 0.22 * light)), 1));
}
