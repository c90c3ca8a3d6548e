using Zorva.Engine;

namespace Game;

/// <summary>Where the roles of a team bring their stars.</summary>
public class VictoryConfig : BaseConfig
{
    public int teamID;

    public void MakeDefault() => teamID = 0;
}

public sealed class VictoryConfig_Fix(VictoryConfig vc) : BaseConfig_Fix(vc)
{
    public readonly VictoryConfig vc = vc;

    /// <summary>What shows when stars come home.</summary>
    public ParticleSystem? ps;
    public Animator? animator;
}
