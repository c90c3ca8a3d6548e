uniform vec4 _ShineColor = vec4(1);
uniform float _ShineMultipler = 0;

vec4 Surface() { return Lit(mix(colour, _ShineColor, _ShineMultipler)); }
