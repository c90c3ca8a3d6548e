using Zorva.Engine;

namespace Game;

/// <summary>A team's base, where its roles deliver stars.</summary>
public class VictoryConfig : BaseConfig
{
    public int teamID;

    public void MakeDefault() => teamID = 0;
}

public sealed class VictoryConfig_Fix(VictoryConfig vc) : BaseConfig_Fix(vc)
{
    public readonly VictoryConfig vc = vc;

    /// <summary>Effect shown when stars are delivered.</summary>
    public ParticleSystem? ps;
    public Animator? animator;
}
