using System.Globalization;
using Zorva.Engine;

namespace Game;

/// <summary>Shows in the corner of the screen how many frames a second are drawn.</summary>
public sealed class ShowFPS : Behaviour
{
    private static readonly GuiStyle s_style = new() { TextColor = new(1, 0, 0), FontSize = 20 };

    /// <summary>Seconds between two counts.</summary>
    public float f_UpdateInterval = 1;

    [NotStored]
    public float f_Fps;

    private double _lastInterval;
    private int _frames;
    private string _text = "";

    protected override void OnStart() => Begin(0);

    protected override void OnUpdate()
    {
        _frames++;
        double past = Time.SinceStart - _lastInterval;
        if (past > f_UpdateInterval) Begin((float)(_frames / past));
    }

    private void Begin(float fps)
    {
        f_Fps = fps;
        _lastInterval = Time.SinceStart;
        _frames = 0;
        _text = "FPS:" + fps.ToString("f2", CultureInfo.InvariantCulture);
    }

    protected override void OnGui() => Gui.Label(new(5, 5, 300, 300), _text, s_style);
}
