using System.Globalization;
using Zorva.Engine;

namespace Game;

/// <summary>Displays the frame rate in a corner of the screen.</summary>
public sealed class ShowFPS : Behaviour
{
    /// <summary>Seconds between two updates of the displayed number.</summary>
    public float f_UpdateInterval = 1;

    [NotStored]
    public float f_Fps;

    /// <summary>When the displayed frame rate was last calculated, in seconds since the start of the program.</summary>
    [NotStored]
    public double f_LastInterval;

    /// <summary>Number of frames rendered since the displayed frame rate was last calculated.</summary>
    [NotStored]
    public int i_Frames;

    [NotStored]
    public GuiStyle guiStyle = new() { TextColor = new(1, 0, 0), FontSize = 20 };

    private string _text = "";

    protected override void OnStart() => Begin(0);

    protected override void OnUpdate()
    {
        i_Frames++;
        double past = Time.SinceStart - f_LastInterval;
        if (past > f_UpdateInterval) Begin((float)(i_Frames / past));
    }

    private void Begin(float fps)
    {
        f_Fps = fps;
        f_LastInterval = Time.SinceStart;
        i_Frames = 0;
        _text = "FPS:" + fps.ToString("f2", CultureInfo.InvariantCulture);
    }

    protected override void OnGui() => Gui.Label(new(5, 5, 300, 300), _text, guiStyle);
}
