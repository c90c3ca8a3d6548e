#version 330
in vec2 uv;
in vec4 colour;

uniform sampler2D picture;

out vec4 shown;

void main()
{
    shown = texture(picture, uv) * colour;
    // Add noise to semi-transparent areas. Otherwise, wide gradients would show visible steps.
    float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
    shown.a += (noise - 0.5) * 0.04 * shown.a * (1.0 - shown.a);
}
