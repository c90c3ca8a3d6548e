using System;
using Zorva.Engine;

namespace Game;

/// <summary>Shader properties whose ids are cached, because they are set frequently.</summary>
public enum ShaderHashType
{
    Shine_Color = 0,
    Shine_Multipler = 1,
    Op_ClipTopZ = 2,
    Op_ClipTailZ = 3,
    Eye_Offsets = 4,
    Eye_OffsetLerp = 5,
    Eye_BallColor = 6,
    Eye_WhiteColor = 7,
    Grass_Alpha = 8,
    Grass_ShakeTime = 9,
    Count = 10,
}

public static class GameHash
{
    // The names of the shader properties, indexed by ShaderHashType.
    private static readonly string[] s_strShaderHashs =
    [
        "_ShineColor", "_ShineMultipler", "_ClipTopZ", "_ClipTailZ", "_Offsets", "_OffsetLerp", "_BallColor", "_WhiteColor", "_Alpha", "_ShakeTime",
    ];

    private static readonly int[] s_nShaderHashs = Array.ConvertAll(s_strShaderHashs, Shader.PropertyId);

    public static int GetShaderHash(ShaderHashType type) => s_nShaderHashs[(int)type];
}
