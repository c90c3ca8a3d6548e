// Glowing objects. They keep a little shading, so that their shape stays visible.
uniform sampler2D _MainTex;
uniform vec4 _Color = vec4(1);

vec4 Surface()
{
    vec4 plain = texture(_MainTex, uv) * _Color * colour;
    return vec4(mix(Lit(plain).rgb, plain.rgb, 0.6), plain.a);
}
