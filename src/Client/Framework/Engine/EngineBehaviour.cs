using QVEngine;
using Zorva.Engine;

namespace Game;

/// <summary>Initializes <see cref="EngineSystem"/> in a scene that is started directly, without the boot sequence.</summary>
public sealed class EngineBehaviour : Behaviour
{
    protected override void OnCreate()
    {
        if (EngineSystem.Instance != null) return;
        EngineSystem system = new();
        system.Init(this, DevelopMode: false, null, null, null);
        system.AddPersistObject(Owner);
        system.RelativePath = GameConst.folderRoot;
    }

    protected override void OnUpdate() => EngineSystem.Instance?.Tick();
}
