using System;
using System.Threading.Tasks;

namespace Zorva.Engine;

/// <summary>
/// An asynchronous load. The file is read and decoded in the background; the asset itself is created on the main thread when
/// <see cref="Result"/> is first read. Requests don't need to be disposed.
/// </summary>
public sealed class AssetRequest : Wait
{
    private readonly Task _reading;
    private Func<EngineObject?>? _finish;
    private EngineObject? _result;

    internal AssetRequest(Func<EngineObject?> finish, Task? reading = null) => (_finish, _reading) = (finish, reading ?? Task.CompletedTask);

    public override bool IsDone => _reading.IsCompleted;

    /// <summary>The asset. Null while it is loading, and if it doesn't exist.</summary>
    public EngineObject? Result
    {
        get
        {
            if (_finish == null || !IsDone) return _result;
            Func<EngineObject?> finish = _finish;
            _finish = null;
            return _result = finish();
        }
    }
}
