#version 330
#extension GL_ARB_texture_gather : require
in vec3 place;
in vec3 ownPlace;
in vec3 normal;
in vec2 uv;
in vec4 colour;
in vec3 ambient;
in vec3 sunlight;
in vec3 shadowPlace;

uniform sampler2D shadows;
uniform float shadowPixels; // width and height of the shadow map
uniform float shadowStrength;
uniform float seconds; // since the game started

out vec4 shown;

// Returns how much sunlight reaches a point, from 0 to 1. This is the weighted average of the 4x4 nearest pixels of the shadow map.
// Texture lookups are the most expensive part of rendering, so only points near the edge of a shadow use more than one.
float Sunshine()
{
    vec2 inside = step(abs(shadowPlace.xy - 0.5), vec2(0.5));
    // A depth of 0 means that nothing casts a shadow on the point. This is the case outside the shadow map. Surfaces that face away from
    // the sun also get 0, which saves lookups, because sunlight doesn't reach them anyway.
    float depth = min(shadowPlace.z, 1.0) * inside.x * inside.y * step(0.0001, sunlight.g);
    vec2 pixel = shadowPlace.xy * shadowPixels - 0.5;
    vec2 part = fract(pixel), rest = 1.0 - part;
    vec2 first = (pixel - part) / shadowPixels;
    vec2 next = vec2(2.0 / shadowPixels, 0);
    // The weights follow a smooth curve, so that the borders between shadow map pixels are invisible.
    vec2 weight0 = rest * rest * rest, weight3 = part * part * part;
    vec2 weight1 = 4.0 - 3.0 * part * part * (1.0 + rest), weight2 = 6.0 - weight0 - weight1 - weight3;
    vec4 left = vec4(weight0.x, weight1.xx, weight0.x), right = vec4(weight2.x, weight3.xx, weight2.x);
    vec4 lower = vec4(weight1.yy, weight0.yy), upper = vec4(weight3.yy, weight2.yy);

    // Each lookup returns four pixels: upper left, upper right, lower right, lower left. The first lookup reads the four central pixels.
    vec2 at = first + 0.5 * next.xx;
    vec4 weight = vec4(9.0);
    float sum = 0.0;
    // The loop ends after at most five lookups. Its limit isn't a constant, because compilers would then unroll it and always execute all
    // five.
    int end = int(shadowPixels);
    for (int i = 0; i < end; i++)
    {
        float found = dot(step(depth, textureGather(shadows, at)), weight);
        sum += found;
        if (i == 0)
        {
            if (found == 0.0 || found == 36.0) break;
            sum = 0.0;
        }
        if (i == 4) break;
        at = first + (i == 0 ? next.yy : i == 1 ? next.xy : i == 2 ? next.yx : next.xx);
        weight = (i == 0 || i == 2 ? left : right) * (i < 2 ? lower : upper);
    }
    return sum / 36.0;
}

// Applies sunlight and ambient light. Shadows keep some sunlight, so that everything stays recognisable.
vec4 Lit(vec4 plain)
{
    return vec4(plain.rgb * (ambient + sunlight * mix(1.0, Sunshine(), shadowStrength)), plain.a);
}
