using System.Runtime.CompilerServices;

namespace Game;

/// <summary>An interpolated string for a log message. It is only formatted if logging is enabled for the message's type and role.</summary>
[InterpolatedStringHandler]
public ref struct DebugText
{
    public readonly bool IsOn;
    private DefaultInterpolatedStringHandler _text;

    public DebugText(int literalLength, int formattedCount, EventMessageType type, int roleID, out bool isOn)
        : this(literalLength, formattedCount, isOn = EventLog.IsOn(type, roleID)) { }

    public DebugText(int literalLength, int formattedCount, GameLogType kind, int roleID, out bool isOn)
        : this(literalLength, formattedCount, isOn = SkillLog.IsOn(kind, roleID)) { }

    private DebugText(int literalLength, int formattedCount, bool isOn)
    {
        IsOn = isOn;
        if (isOn) _text = new DefaultInterpolatedStringHandler(literalLength, formattedCount);
    }

    public void AppendLiteral(string text) => _text.AppendLiteral(text);
    public void AppendFormatted<T>(T value) => _text.AppendFormatted(value);
    public string ToText() => _text.ToStringAndClear();
}
