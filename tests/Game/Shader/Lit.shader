uniform vec4 _Color = vec4(1);
uniform vec4 _MainColor = vec4(1);
uniform vec4 _EmissionColor = vec4(1);

vec4 Surface() { return Lit(_Color * colour); }
