#version 330
#extension GL_ARB_texture_gather : require
in vec3 place;
in vec3 normal;
in vec2 uv;
in vec4 colour;
in vec3 ambient;
in vec3 sunlight;
in vec3 shadowPlace;

uniform sampler2D shadows;
uniform float shadowPixels; // on each side
uniform float shadowStrength;

out vec4 shown;

// The share of the shadow pixels around this place that the sun reaches, of seven by seven.
float Sunshine()
{
    vec2 pixel = shadowPlace.xy * shadowPixels - 0.5;
    vec2 part = fract(pixel);
    vec2 middle = (floor(pixel) + 1.0) / shadowPixels;
    vec2 far = vec2(3.0, -3.0) / shadowPixels;
    float lit = dot(vec4(1), step(shadowPlace.z, vec4(
        texture(shadows, middle + far.xx).r, texture(shadows, middle + far.xy).r,
        texture(shadows, middle + far.yx).r, texture(shadows, middle + far.yy).r)));

    // Nearly everywhere the corners agree. A loop skips the rest also where branches cost as much as both their ways.
    int blocks = lit == 0.0 || lit == 4.0 ? 0 : 16;
    float sum = 0.0;
    for (int i = 0; i < blocks; i++)
    {
        // Each block has four pixels: upper left, upper right, lower right, lower left.
        ivec2 block = ivec2(i & 3, i >> 2);
        vec4 reached = step(shadowPlace.z, textureGather(shadows, middle + (vec2(block) * 2.0 - 3.0) / shadowPixels));
        vec2 across = vec2(block.x == 0 ? 1.0 - part.x : 1.0, block.x == 3 ? part.x : 1.0);
        vec2 along = vec2(block.y == 0 ? 1.0 - part.y : 1.0, block.y == 3 ? part.y : 1.0);
        sum += dot(reached, vec4(across.xy, across.yx) * along.yyxx);
    }
    return blocks == 0 ? lit / 4.0 : sum / 49.0;
}

// A colour in the light of the sun and the sky. Shadows keep some of the sun, so that everything stays readable.
vec4 Lit(vec4 plain)
{
    return vec4(plain.rgb * (ambient + sunlight * mix(1.0, Sunshine(), shadowStrength)), plain.a);
}
