// Transparent roles, for example in grass. Drawn after the marks on the ground, which they would otherwise hide.
#pragma blend alpha
#pragma queue 3015
uniform sampler2D _MainTex;
uniform vec4 _Color = vec4(1, 1, 1, 0.5);
uniform vec4 _ShineColor = vec4(1);
uniform float _ShineMultipler = 0;

vec4 Surface()
{
    vec4 lit = Lit(texture(_MainTex, uv) * _Color * colour);
    // Keeps some shading, so that the role's shape stays visible.
    vec3 shine = _ShineColor.rgb * (0.5 + dot(lit.rgb, vec3(0.3)));
    return vec4(mix(lit.rgb, shine, clamp(_ShineMultipler, 0.0, 1.0)), lit.a);
}
