uniform sampler2D _MainTex;
uniform sampler2D _Mask;

// Multiplies the opacity of the image by that of the mask, which is scaled to the size of the image.
vec4 Widget()
{
    vec4 seen = texture(_MainTex, uv) * colour;
    return vec4(seen.rgb, seen.a * texture(_Mask, Inside()).a);
}
