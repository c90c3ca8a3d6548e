using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>
/// The status display above a role's head: HP, name, progress bar, stars and speech bubble. Nothing is shown if its template is missing, or
/// if the role shouldn't have a display.
/// </summary>
public partial class RoleUI : WorldObjectUI
{
    /// <summary>What the progress bar above the name is showing.</summary>
    public enum BarType { None, Pick, Drown, Swim, Tree }

    public sealed class ActiveState
    {
        public bool IsInHole;

        /// <summary>Despite its name, true if the role is visible.</summary>
        public bool Invisible = true;
    }

    /// <summary>The scale of the status display at the default field of view.</summary>
    public static float c_Scale = 1.1f;

    /// <summary>The height of the display above the role's head, in world units.</summary>
    public static float c_Height = 0.3f;

    /// <summary>How far a hidden display is moved up, so that it is off the screen. This is cheaper than deactivating it.</summary>
    internal const float Hidden = 10000;

    public Role? role;
    public RoleView? view;
    public RoleModel? model;
    public ActiveState state = new();
    public Animator? animator;
    public Label? ui_text_name;

    /// <summary>The part of the role's body above which the display is placed, and the parent of that part.</summary>
    public Transform? transAnchor, transAnchorParent;

    /// <summary>The display's current upward offset: 0 while it is visible, or <see cref="Hidden"/> to move it off the screen.</summary>
    public float hideY;

    /// <summary>
    /// How far the status display is lowered, in world units. Displays of other players and bots are lowered, because they have no energy
    /// bar and would otherwise be too far above the role.
    /// </summary>
    public float rawHeight;

    public RoleUI(RoleView view)
    {
        this.view = view;
        role = view.owner;
        model = view.model;
    }

    public void Init()
    {
        state = new ActiveState();
        if (!model!.meta.ui_visible) return;
        goUI = Hang(s_roleUIPrefabPath, GameMain.s_goUGUIRoleRoot, "RoleInfoBar_" + role!.id);
        if (goUI == null) return;
        animator = goUI.Get<Animator>();
        ui_text_name = Part<Label>("TxtName");
        FindHp();
        FindEnergy();
        FindBar();
        FindTip();
        UpdateName();
        FindAnchor();
    }

    private void FindAnchor()
    {
        shineStarted = false;
        shineGap = 0;
        transAnchor = view!.GoHolder?.FindDeep("Effect_001", true)?.Transform;
        if (transAnchor == null)
        {
            GameUtil.LogError($"RoleUI.Init: {role!.NameCfg} has no object Effect_001, so its name and bars are shown at the role's origin !", GameUtil.CHANNEL_COMMON, true);
            transAnchor = view.GoHolder?.Transform;
        }
        transAnchorParent = transAnchor?.Parent;
    }

    private T? Part<T>(string name) where T : Component => goUI!.FindDeep(name, true)?.Get<T>();

    public void UpdateName()
    {
        if (ui_text_name != null) ui_text_name.Text = role!.name;
    }

    public void UpdateView() => UpdateName();

    // The following two methods only exist because scripts may call them. Roles have neither levels nor experience.
    public void UpdateLv() { }
    public void UpdateExp() { }

    /// <summary>Prepares the bars and sets the colours when the battle starts.</summary>
    public void InitPanel()
    {
        if (goUI == null) return;
        MakeLines();
        InitColor();
        InitEnergy();
        UpdateLine();
    }

    /// <summary>Colours the HP bar and the name, to show whether the role is the player's own, a teammate or an enemy.</summary>
    public void InitColor()
    {
        if (!isSpriteInit || goUI == null) return;
        bool isOwn = role!.IsPlayer(), isFriend = GameLogic.s_roles.IsTeammate(model!.TeamID);
        image_hp?.ShowAs(isOwn ? spr_hp_self : isFriend ? spr_hp_team : spr_hp_enemy);
        if (ui_text_name != null) ui_text_name.Color = isOwn ? GameColours.Own : isFriend ? GameColours.MyTeam : GameColours.OtherTeam;
    }

    public override void Simulate()
    {
        SimulateHp();
        amount = aimAmount;
        SimulateEnergy();
    }

    /// <summary>
    /// Whether the role is too deep in a hole to show its status display. During a jump, this depends on the height at which the role is
    /// drawn, because the simulated state changes too early.
    /// </summary>
    private bool IsBelow => model!.curve?.info == null
        ? state.IsInHole
        : view!.GoHolder is { } seen && seen.Transform.LocalPosition.Y < -0.6f * model.meta.height.toFloat();

    /// <summary>Shows or hides the display, depending on the role's visibility.</summary>
    public void CheckActive()
    {
        if (model == null) return;
        // Despite its name, state.Invisible is true if the role is visible.
        hideY = model.Alive && view!.IsActive && !IsBelow && state.Invisible ? 0 : Hidden;
        UpdatePosRot();
    }

    public override void Render(float dt)
    {
        if (goUI == null) return;
        shineGap++;
        CheckActive();
        RenderHp();
        RenderBar();
        RenderTip(dt);
        UpdateEnergy();
    }

    /// <summary>Places the display above its role, facing the camera.</summary>
    public void UpdatePosRot()
    {
        if (!goUI.Exists() || !transAnchor.Exists()) return;
        goUI.Transform.Position = transAnchor.Position + Vector3.UnitY * (view!.ScaleReal * model!.meta.height.toFloat() + c_Height - rawHeight + hideY);
        FaceCamera();
    }

    /// <summary>Sets the display's position in the drawing order. Displays with a higher index are drawn in front of the others.</summary>
    public void SetSibling(int index)
    {
        if (goUI != null) goUI.Transform.SiblingIndex = index;
    }

    public void SetScale(float scale)
    {
        if (goUI != null) goUI.Transform.LocalScale = new Vector3(scale, scale, 1);
    }

    /// <summary>Shows a damage number that floats upward from the role.</summary>
    public void PlayDamage(HpNumFrameType type, int value)
    {
        if (type == HpNumFrameType.None || !goUI.Exists()) return;
        Transform at = goUI.Transform;
        // While the status display is hidden, it is moved up by hideY. Subtract this, so that the number appears next to the role.
        Vector3 lifted = at.Parent == null ? Vector3.UnitY * hideY : Vector3.TransformNormal(Vector3.UnitY * hideY, at.Parent.WorldToLocal);
        s_damages.PlayDamage(type, value, at.LocalPosition - lifted, at.LocalRotation);
    }

    public override void Destroy()
    {
        base.Destroy();
        (role, view, model) = (null, null, null);
    }
}
