uniform sampler2D _MainTex;
uniform float _BlurRadius = 3;

// Blurs the image a little. Applied repeatedly for a stronger blur.
vec4 Pass0()
{
    vec2 aside = _BlurRadius / vec2(textureSize(_MainTex, 0));
    vec4 around = texture(_MainTex, uv + aside) + texture(_MainTex, uv - aside)
        + texture(_MainTex, uv + vec2(aside.x, -aside.y)) + texture(_MainTex, uv + vec2(-aside.x, aside.y));
    return mix(around / 4.0, texture(_MainTex, uv), 0.2);
}
