using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// Shows the end of the battle as the background of the results screen: what decided it, and then a still image.
public partial class CameraController
{
    private const string Background = "BackgroundPart";
    private const int BehindAll = -101;

    /// <summary>
    /// Seconds for which animations and effects continue after the deciding logic frame. Otherwise, a defeated role would still be standing
    /// in the still image, and a delivered star would have hardly any effect yet. The scripts display the results after this time.
    /// </summary>
    public const float LastMoment = 0.4f;

    public SceneObject? goTex;
    public Picture? uiTex;
    public RenderTexture? captureTexture;

    private float _momentLeft;

    private void InitFrozenFrame()
    {
        ReleaseFrozenFrame();
        if (Scene.Find(Background) is not { } background)
        {
            EngineLog.Write(LogKind.Error, $"CameraController.Init: The scene has no object \"{Background}\" that shows the last image of a battle.");
            return;
        }
        goTex = new SceneObject("CameraTex", background) { Layer = background.Layer };
        uiTex = goTex.Add<Picture>();
        uiTex.Depth = BehindAll;
        Vector2 screen = Device.ScreenSize;
        (uiTex.Width, uiTex.Height) = Cover(GameMain.s_uiRoot, screen);
        captureTexture = RenderTexture.Take((int)screen.X, (int)screen.Y, 16);
    }

    /// <summary>Returns the screen's size in UI units.</summary>
    /// <param name="screen">The screen's size in pixels.</param>
    private static (float Width, float Height) Cover(WidgetRoot? root, Vector2 screen)
    {
        float width = root?.ManualWidth ?? EngineOptions.DesignSize.X, height = root?.ManualHeight ?? EngineOptions.DesignSize.Y;
        float wide = width * screen.Y, high = height * screen.X;
        return wide > high ? (width, MathF.Ceiling(wide / screen.X))
            : wide < high ? (MathF.Ceiling(high / screen.Y), height)
            : (width, height);
    }

    /// <summary>Captures the end of the battle as the background, and disables the camera.</summary>
    public void CaptureTexture()
    {
        // Create a new texture if the window's size has changed.
        if (captureTexture is { } made && new Vector2(made.Width, made.Height) != Device.ScreenSize) InitFrozenFrame();
        if (!camera.Exists() || !uiTex.Exists() || captureTexture == null) return;
        foreach (Role role in GameLogic.s_roles.All())
        {
            // A role that flashes because of a hit would keep its colour, one in grass would be hard to see, and one that runs would run on
            // the spot.
            role.view?.resetShine();
            role.view?.SetAlpha(false);
            if (role.model.Alive && !role.model.HasState(StateType.Water)) role.view?.animator?.Idle();
            // A role that has just died hasn't turned to where it falls yet.
            if (!role.model.Alive) role.view?.SlerpRotation(1);
        }
        foreach (Bullet bullet in GameLogic.s_bullets.All()) bullet.view?.HideInFlight();
        _momentLeft = LastMoment;
        camera.DrawInto(captureTexture);
        uiTex.MainTexture = captureTexture;
        camera.Enabled = false;
    }

    private void ContinueLastMoment()
    {
        if (_momentLeft <= 0 || captureTexture == null || !camera.Exists()) return;
        _momentLeft -= Time.Delta;
        camera.DrawInto(captureTexture);
    }

    /// <summary>
    /// Scales the captured frame so that it fills the window, keeping its aspect ratio. If the window is resized, the frame can only be
    /// rescaled, not rendered again, because the battle no longer exists.
    /// </summary>
    private void FitFrozenFrame()
    {
        if (uiTex?.MainTexture is not { } taken) return;
        (float width, float height) = Cover(GameMain.s_uiRoot, Device.ScreenSize);
        float shape = (float)taken.Width / taken.Height;
        (uiTex.Width, uiTex.Height) = (MathF.Max(width, height * shape), MathF.Max(height, width / shape));
    }

    private void ReleaseFrozenFrame()
    {
        captureTexture?.Release();
        captureTexture = null;
        goTex?.Destroy();
        goTex = null;
        uiTex = null;
    }
}
