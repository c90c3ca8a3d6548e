using System;
using System.Text;

namespace Game;

/// <summary>
/// A timer that counts logic frames. It fires every <see cref="delayFrame"/> frames and ends after firing <see cref="repeatCount"/> times.
/// If the repeat count is 0, it never ends. Running timers are part of the state hash.
/// </summary>
public sealed class Framer : BaseData, IComparable<Framer>
{
    public static class Piority
    {
        public const int Default = 0;
    }

    public readonly FramerType type;

    /// <summary>Timers with a smaller value run first.</summary>
    public int piority;
    public int delayFrame;
    public int executedFrame;
    public int repeatCount = 1;
    public int executedCount;
    public Action? framerCallback;

    /// <summary>Called when the timer ends or is cancelled.</summary>
    public Action? framerCompleteCallback;

    private readonly Action _giveBack;
    private Role? _role;
    private Gate[] _taken = [];
    private int _life;
    private bool _isStartImmediately;

    public Framer(FramerType type)
    {
        this.type = type;
        name = FramerManager.s_aFramerNames[(int)type];
        _giveBack = GiveBack;
    }

    public bool IsRunning { get; private set; }
    public bool IsReadyToRemove { get; private set; }

    /// <summary>Whether the timer first fires in the next logic frame, instead of after the delay.</summary>
    public bool IsStartImmediately
    {
        get => _isStartImmediately;
        set
        {
            _isStartImmediately = value;
            executedFrame = value ? delayFrame : 0;
        }
    }

    public void Init(int delayFrame, int repeatCount, int piority)
    {
        Clear();
        id = GameIDGen.NextFramerID();
        this.delayFrame = delayFrame;
        this.repeatCount = repeatCount;
        this.piority = piority;
    }

    public void Clear()
    {
        piority = delayFrame = executedFrame = executedCount = 0;
        repeatCount = 1;
        framerCallback = framerCompleteCallback = null;
        _role = null;
        IsRunning = IsReadyToRemove = _isStartImmediately = false;
    }

    public void Start()
    {
        IsRunning = true;
        IsReadyToRemove = false;
    }

    public void Stop() => IsRunning = false;
    public void Resume() => IsRunning = true;

    public void Reset(int delay)
    {
        delayFrame = delay;
        executedFrame = _isStartImmediately ? delay : 0;
        executedCount = 0;
    }

    public void Simulate()
    {
        executedFrame++;
        if (executedFrame >= delayFrame * (executedCount + 1))
        {
            executedCount++;
            framerCallback.Try(static callback => callback());
        }
        if (repeatCount < 0 || (repeatCount > 0 && executedCount >= repeatCount)) Destroy();
    }

    /// <summary>
    /// Ends the timer immediately and calls its completion callback. The timer returns to its pool the next time all timers are updated.
    /// </summary>
    public void Destroy()
    {
        IsRunning = false;
        executedCount = executedFrame = 0;
        framerCompleteCallback.Try(static callback => callback());
        if (GameMain.s_framers.Has(id)) IsReadyToRemove = true;
        framerCallback = framerCompleteCallback = null;
        _role = null;
    }

    /// <summary>Applies restrictions to a role. They end when the timer fires.</summary>
    internal void Restrain(Role role, Gate[] taken)
    {
        (_role, _taken, _life) = (role, taken, role.model.ReviveCount);
        framerCallback = _giveBack;
        role.model.Hold(true, taken);
    }

    /// <summary>Returns whether the timer currently keeps one of the role's gates closed.</summary>
    internal bool Restrains(Role role, Gate gate) => IsRunning && _role == role && role.model.ReviveCount == _life && Array.IndexOf(_taken, gate) >= 0;

    private void GiveBack()
    {
        // Lift the restrictions that this timer has placed on the role. If the role has respawned since, they have already been lifted, and
        // doing it again would lift newer ones.
        if (_role?.model.ReviveCount == _life) _role.model.Hold(false, _taken);
    }

    public int GetExecutedFrame() => executedFrame;
    public int GetExecutedCount() => executedCount;
    public int CompareTo(Framer? other) => piority.CompareTo(other?.piority ?? 0);

    public override int GetHash() => id ^ delayFrame ^ repeatCount ^ executedCount;

    public StringBuilder GetHashString(StringBuilder sb) =>
        sb.Append("id=").Append(id).Append(",df=").Append(delayFrame).Append(",rc=").Append(repeatCount).Append(",ec=").Append(executedCount);
}
