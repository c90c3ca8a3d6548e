// Grass that lights up for a moment when a role moves through it. Drawn after the marks on the ground, which it would otherwise hide.
#pragma blend alpha
#pragma queue 3015
uniform float _Alpha = 1;
uniform float _ShakeTime = 0;

vec4 Surface()
{
    return vec4(Lit(colour).rgb * (1.0 + 0.3 * sin(_ShakeTime * 10.0)), _Alpha);
}
