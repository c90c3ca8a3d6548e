using System.Collections.Generic;
using System.Globalization;
using System.Numerics;
using com.quorvanel.zorva.protocol.game;
using QVEngine.LuaType;
using Zorva.Engine;

namespace Game;

/// <summary>Buttons that are only visible while the role is in a place where they can be used.</summary>
public enum UIFuncBtnTypes { Dive, Climb, Count }

/// <summary>
/// Writes the parameters of a button's action into <paramref name="data"/>. Returns false if the role can no longer perform the action.
/// </summary>
public delegate bool btn_CallBack(Role role, ObjectDictionary data);

/// <summary>
/// Shows the buttons for diving and climbing. Each button is visible while the player's role is in a place where it can dive or climb. A
/// new button appears at the bottom and moves the other one up.
/// </summary>
public class UIFuncBtnManager
{
    private const int Count = (int)UIFuncBtnTypes.Count;
    private const string Animation = "UIAnim_BattlePanel_csbtn_func_";

    public static readonly string[] s_btnSpriteNames = ["Pvp_Icon_Swim", "Pvp_Icon_Jump"];
    public static readonly TagType[] s_btnTagNames = [TagType.Swim, TagType.Climb];
    public static readonly int[] s_btnTypeNames = [(int)ActionType.Dive, (int)ActionType.Climb];
    public static readonly btn_CallBack[] s_btnCallBacks = [btnCallBack_Dive, btnCallBack_Climb];

    /// <summary>The parameters of the last action that was requested with a button. Reused, so that requests don't allocate.</summary>
    public static readonly ObjectDictionary s_Context = new();

    /// <summary>The off-screen position of hidden buttons.</summary>
    private static readonly Vector3 s_waiting = new(0, 600, 0);

    public readonly Dictionary<SceneObject, int> mapBtn2Types = [];
    public readonly Button?[] aBtns = new Button?[Count];
    public readonly Animator?[] aAnimators = new Animator?[Count];
    public readonly Label?[] aLabels = new Label?[Count];
    public readonly Sprite?[] aSprites = new Sprite?[Count];

    /// <summary>The template for the buttons.</summary>
    public SceneObject? instance;

    /// <summary>
    /// For each button, the fraction of its cooldown that was left before the last logic frame. -1 if the button has no cooldown.
    /// </summary>
    public readonly float[] aCD_Srcs = [-1, -1];

    /// <summary>
    /// For each button, the fraction of its cooldown that is left after the last logic frame. -1 if the button has no cooldown.
    /// </summary>
    public readonly float[] aCD_Aims = [-1, -1];
    public readonly bool[] aTypes_Enables = new bool[Count];

    /// <summary>The position of each button, where 0 is at the bottom.</summary>
    public readonly int[] aIndex_Anims = new int[Count];
    public readonly RoleSkillPassive?[] aSkills = new RoleSkillPassive?[Count];

    /// <summary>The lowest visible button, or null if all buttons are hidden.</summary>
    public Button? Lowest
    {
        get
        {
            for (int i = 0; i < Count; i++)
            {
                if (aTypes_Enables[i] && aIndex_Anims[i] == 0 && aBtns[i].Exists()) return aBtns[i];
            }
            return null;
        }
    }

    public void Init()
    {
        for (int i = 0; i < Count; i++) aSkills[i] = GameLogic.s_roles.player?.GetSkillPassiveByTag(s_btnTagNames[i]);
    }

    /// <summary>Creates the buttons as siblings of their template.</summary>
    public void AttachUI(SceneObject? template)
    {
        instance = template;
        if (!template.Exists()) return;
        for (int i = 0; i < Count; i++)
        {
            if (GameUtil.InstantiateFromGO(template) is not { } made) continue;
            made.Transform.SetParent(template.Transform.Parent, Keep.Nothing);
            made.Transform.LocalPosition = s_waiting;
            mapBtn2Types[made] = i;
            aBtns[i] = made.Get<Button>();
            if (aBtns[i] is { } button) button.NormalSprite = s_btnSpriteNames[i];
            GameUtil.AddUIEventListener(made).Clicked.Add(onClick);
            aAnimators[i] = made.Get<Animator>();
            aLabels[i] = made.FindDeep("label_cd", true)?.Get<Label>();
            aSprites[i] = made.FindDeep("sprite_cover", true)?.Get<Sprite>();
        }
    }

    public void onClick(SceneObject go)
    {
        if (!mapBtn2Types.TryGetValue(go, out int type) || GameLogic.s_roles.player is not { } player) return;
        if (!s_btnCallBacks[type](player, s_Context)) return;
        s_Context.SetInt(EventKey.RoleID, player.id);
        s_Context.SetInt(EventKey.ActionType, s_btnTypeNames[type]);
        GameMain.s_eventManager.Send(EventMessageType.ActionCreate, s_Context);
    }

    private static bool btnCallBack_Dive(Role role, ObjectDictionary data)
    {
        if (role.model.GetDiveState() is not { } dive) return false;
        data[EventKey.Dive] = dive.body;
        return true;
    }

    private static bool btnCallBack_Climb(Role role, ObjectDictionary data)
    {
        if (role.model.GetClimbState() is not { } climb) return false;
        data[EventKey.Climb] = climb.body;
        return true;
    }

    public void AddBtn(UIFuncBtnTypes type)
    {
        int added = (int)type;
        if (aTypes_Enables[added]) return;
        aTypes_Enables[added] = true;
        aIndex_Anims[added] = 0;
        Play(added, "appeal");
        for (int i = 0; i < Count; i++)
        {
            if (i != added && aTypes_Enables[i]) Play(i, "up_", ++aIndex_Anims[i]);
        }
    }

    public void DeleBtn(UIFuncBtnTypes type)
    {
        int left = (int)type;
        if (!aTypes_Enables[left]) return;
        aTypes_Enables[left] = false;
        int place = aIndex_Anims[left];
        aIndex_Anims[left] = 0;
        Play(left, "disappeal_", place + 1);
        for (int i = 0; i < Count; i++)
        {
            if (aTypes_Enables[i] && aIndex_Anims[i] > place) Play(i, "down_", aIndex_Anims[i]-- + 1);
        }
    }

    /// <summary>Called after a reconnection. Replays the animations that move the visible buttons to their positions.</summary>
    public void AfterReconnect()
    {
        int place = 0;
        for (int i = 0; i < Count; i++)
        {
            aIndex_Anims[i] = 0;
            if (!aTypes_Enables[i]) continue;
            if (place == 0) Play(i, "appeal");
            else Play(i, "up_", place);
            aIndex_Anims[i] = place++;
        }
        Simulate();
    }

    /// <param name="place">The number at the end of the animation's name, or 0 if the name has no number.</param>
    private void Play(int type, string animation, int place = 0)
    {
        if (aAnimators[type] is not { } animator) return;
        animator.Play(Animation + animation + (place == 0 ? "" : place.ToString(CultureInfo.InvariantCulture)), time: 0);
    }

    public void Simulate()
    {
        for (int i = 0; i < Count; i++)
        {
            if (!aTypes_Enables[i] || aSkills[i] is not { } skill) continue;
            int cd = skill.GetSkillCD();
            if (aBtns[i] is { } button && aLabels[i] is { } label)
            {
                button.Enabled = cd <= 0;
                label.Owner.Active = cd > 0;
                if (cd > 0) label.Text = (cd / 10 + 1).ToString(CultureInfo.InvariantCulture);
            }
            if (cd <= 0)
            {
                aCD_Srcs[i] = aCD_Aims[i] = -1;
                continue;
            }
            float share = skill.GetSkillCDPercent();
            aCD_Srcs[i] = aCD_Aims[i] == -1 ? share : aCD_Aims[i];
            aCD_Aims[i] = share;
        }
    }

    public void Render(float dt)
    {
        if (GameLogic.s_roles.player?.view is not { } view) return;
        for (int i = 0; i < Count; i++)
        {
            if (aSprites[i] is { } cover) cover.FillAmount = aCD_Srcs[i] + (aCD_Aims[i] - aCD_Srcs[i]) * view.Ratio;
        }
    }
}
