// The default shader: texture and vertex colours with sunlight and shadows.
uniform sampler2D _MainTex;
uniform vec4 _Color = vec4(1);

vec4 Surface()
{
    return Lit(texture(_MainTex, uv) * _Color * colour);
}
