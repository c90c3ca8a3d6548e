// Roles shine for a moment, as when they are hit.
uniform sampler2D _MainTex;
uniform vec4 _Color = vec4(1);
uniform vec4 _ShineColor = vec4(1);
uniform float _ShineMultipler = 0;

vec4 Surface()
{
    vec4 lit = Lit(texture(_MainTex, uv) * _Color * colour);
    return vec4(mix(lit.rgb, _ShineColor.rgb, clamp(_ShineMultipler, 0.0, 1.0)), lit.a);
}
