using Zorva.Engine;

namespace Game;

/// <summary>A dark panel that covers the whole screen, in front of everything else.</summary>
public static class ScreenCover
{
    private const int Depth = 1000;

    public static SceneObject? Make(WidgetRoot? root)
    {
        if (root == null) return null;
        SceneObject cover = new("Temp", root.Owner);
        cover.Add<Panel>().Depth = Depth;
        Sprite picture = cover.Add<Sprite>();
        picture.Atlas = Resources.Load<Atlas>("Art/UI/Common.atlas");
        picture.SpriteName = "Panel";
        // Much larger than the UI, so that the panel covers screens of any aspect ratio.
        (picture.Width, picture.Height) = (root.ManualWidth * 3, root.ManualHeight * 3);
        return cover;
    }
}
