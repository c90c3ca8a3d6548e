#pragma title Hidden/PostBloom
uniform sampler2D _MainTex;
uniform sampler2D _Bloom;
uniform float _LuminanceThreshold = 0.4;
uniform float _BlurRadius = 1;
uniform float _BloomScale = 1;

// Extracts bright areas, with a soft threshold.
vec4 Pass0()
{
    vec4 seen = texture(_MainTex, uv);
    float brightness = dot(seen.rgb, vec3(0.2126, 0.7152, 0.0722));
    float above = max(brightness - _LuminanceThreshold, 0.0) / (1.0 - _LuminanceThreshold);
    return vec4(seen.rgb * pow(above, 4.0), 1);
}

// Blurs the image.
vec4 Pass1()
{
    vec2 aside = _BlurRadius / vec2(textureSize(_MainTex, 0));
    vec4 around = texture(_MainTex, uv + aside) + texture(_MainTex, uv - aside)
        + texture(_MainTex, uv + vec2(aside.x, -aside.y)) + texture(_MainTex, uv + vec2(-aside.x, aside.y));
    return mix(around / 4.0, texture(_MainTex, uv), 0.2);
}

// Adds the blurred bright areas to the image.
vec4 Pass2()
{
    return texture(_MainTex, uv) + texture(_Bloom, uv) * _BloomScale;
}
