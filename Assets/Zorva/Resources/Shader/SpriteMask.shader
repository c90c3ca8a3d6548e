uniform sampler2D _MainTex;
uniform sampler2D _Mask;

// As much of the picture as the mask has there, however large the picture's part of its texture is.
vec4 Widget()
{
    vec4 seen = texture(_MainTex, uv) * colour;
    return vec4(seen.rgb, seen.a * texture(_Mask, Inside()).a);
}
