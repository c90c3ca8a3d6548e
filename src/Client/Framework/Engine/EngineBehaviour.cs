using QVEngine;
using Zorva.Engine;

namespace Game;

/// <summary>Brings up the engine system in a scene that starts without the boot sequence.</summary>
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
