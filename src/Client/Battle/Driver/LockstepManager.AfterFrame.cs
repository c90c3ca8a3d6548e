using System;

namespace Game;

public sealed partial class LockstepManager
{
    private bool _isSimulating;
    private Action? _afterFrame;

    public void Simulate()
    {
        _isSimulating = true;
        try
        {
            simulateFrame();
        }
        finally
        {
            _isSimulating = false;
        }
        Action? work = _afterFrame;
        _afterFrame = null;
        work?.Invoke();
    }

    /// <summary>Runs at once or, while a frame is simulated, behind it: a frame needs its battle to the end.</summary>
    internal void AfterFrame(Action work)
    {
        if (_isSimulating) _afterFrame = work;
        else work();
    }
}
