using Zorva.Engine;

namespace Game;

/// <summary>
/// Manages the joysticks and widgets of the battle panel. The panel's script assigns them for each battle.
/// </summary>
public partial class UIManager
{
    public UIFuncBtnManager buttons = new();
    public static ref UIFuncBtnManager s_UIFuncBtnManager => ref GameLogic.s_ui.buttons;

    public UIJoystick_Move? uiJoystick_Move;
    public UIJoystick_Skill? uiJoystick_Skill1, uiJoystick_Skill2, uiJoystick_Skill3, uiJoystick_Skill4, uiJoystick_Skill5;

    /// <summary>The skill buttons, indexed by skill slot. Set by <see cref="AttachUIJoysticks"/>.</summary>
    public readonly UIJoystick_Skill?[] uiJoystick_Skills = new UIJoystick_Skill?[5];

    internal readonly SkillQueue skillQueue = new();

    public void Init() => buttons.Init();

    public void Simulate()
    {
        buttons.Simulate();
        skillQueue.Receive(GameLogic.s_lockstep.simulation.GetStepData());
    }

    public void AfterReconnect()
    {
        buttons.AfterReconnect();
        skillQueue.Clear();
    }

    /// <summary>Removes the joysticks and all references to the panel's widgets.</summary>
    public void Destroy()
    {
        uiJoystick_Move?.Destroy();
        uiJoystick_Skill1?.Destroy();
        uiJoystick_Skill2?.Destroy();
        uiJoystick_Skill3?.Destroy();
        uiJoystick_Skill4?.Destroy();
        uiJoystick_Skill5?.Destroy();
        // Keep the overlay and the settings of the latency display for the next battle.
        Battle.Current.ui = new()
        {
            _mask = _mask.Exists() ? _mask : null,
            uiSpriteRtt_Red = uiSpriteRtt_Red,
            uiSpriteRtt_Normal = uiSpriteRtt_Normal,
            nRefreshRttGap = nRefreshRttGap,
            nFrameCountGap = nFrameCountGap,
        };
    }

    /// <summary>Connects the player's skills with their buttons, and sets the buttons' icons.</summary>
    public void AttachUIJoysticks()
    {
        uiJoystick_Skills[0] = uiJoystick_Skill1;
        uiJoystick_Skills[1] = uiJoystick_Skill2;
        uiJoystick_Skills[2] = uiJoystick_Skill3;
        uiJoystick_Skills[3] = uiJoystick_Skill4;
        uiJoystick_Skills[4] = uiJoystick_Skill5;
        if (GameLogic.s_roles.player is not { } player) return;
        foreach (RoleSkill? skill in player.skills)
        {
            if (skill?.op is not { } op || uiJoystick_Skills[(int)skill.opType] is not { } joystick) continue;
            op.AttachUIJoystick(joystick);
            if (skill.meta!.hasIcon) ShowIcon(joystick, GamePath.GetSkillIconPath(skill.meta.id));
        }
    }

    private static void ShowIcon(UIJoystick_Skill joystick, string path)
    {
        if (ResourceManagerUtil.GetAsset(path) is not Texture texture)
            GameUtil.LogError("UIManager.AttachUIJoysticks: Can not find tex: " + path, GameUtil.CHANNEL_COMMON, true);
        else if (joystick.skill_texture == null)
            GameUtil.LogError("UIManager.AttachUIJoysticks: uiJoystick skill_texture is null, " + path, GameUtil.CHANNEL_COMMON, true);
        else joystick.skill_texture.MainTexture = texture;
    }

    /// <summary>Shows or hides the joysticks. Hiding a joystick doesn't end its current touch, so call its Reset method first.</summary>
    public void EnableJoystick(bool enable)
    {
        Enable(uiJoystick_Move, enable);
        Enable(uiJoystick_Skill1, enable);
        Enable(uiJoystick_Skill2, enable);
        Enable(uiJoystick_Skill3, enable);
        Enable(uiJoystick_Skill4, enable);
        Enable(uiJoystick_Skill5, enable);
    }

    private static void Enable(UIJoystick? joystick, bool enable)
    {
        if (joystick.Exists()) joystick.Owner.Active = enable;
    }

    /// <summary>Called before each logic frame: reads the movement joystick, and requests the use of queued skills.</summary>
    public void SampleInput(ClientSimulation simulation)
    {
        if (uiJoystick_Move is { joystick_KeyDown: true } move) simulation.ReceiveJoystickMove(move.joystick_Position.X, move.joystick_Position.Y);
        skillQueue.Sample(uiJoystick_Skills);
    }
}
