#version 330
in vec2 uv;
in vec4 colour;

uniform sampler2D picture;

out vec4 shown;

void main()
{
    shown = texture(picture, uv) * colour;
}
