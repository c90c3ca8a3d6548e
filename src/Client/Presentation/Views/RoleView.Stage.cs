using System.Numerics;
using Zorva.Engine;

namespace Game;

// The star above a role's head, and the role's position on the results screen.
public partial class RoleView
{
    private const string PlaceOfTheBest = "Position/MVP";
    private static readonly Vector3 s_behind = new(0, 0, 10);

    public SceneObject? m_GoTopStar, m_ChildStar;

    /// <summary>The star above the role's head, or null in modes without stars.</summary>
    public SceneObject? GoTopStar => m_GoTopStar;

    public virtual void initTopStar()
    {
        if (GameLogic.s_match.mode.GetTopStarModelPath() is not { Length: > 0 } path || !GoView.Exists()) return;
        m_GoTopStar = GameUtil.InstantiateFromAssetName(path);
        if (m_GoTopStar == null) return;
        m_GoTopStar.Transform.SetParent(GoView.Transform, Keep.Local);
        ResetGotopStar();
        m_ChildStar = m_GoTopStar.Child("Star");
        SetTopStarVisible(false);
    }

    public void ResetGotopStar()
    {
        if (m_GoTopStar.Exists()) m_GoTopStar.Transform.LocalPosition = new Vector3(0, model.meta.star_top_height.toFloat(), 0);
    }

    public void SetTopStarVisible(bool enable)
    {
        if (m_ChildStar.Exists()) m_ChildStar.Active = enable;
    }

    public void SetTopStarScale(float scale)
    {
        if (m_GoTopStar.Exists()) m_GoTopStar.Transform.LocalScale = new Vector3(scale);
    }

    public void SetTopStarRotation(float rotateY)
    {
        if (m_ChildStar.Exists()) m_ChildStar.Transform.LocalEuler = new Vector3(-90, rotateY, 0);
    }

    /// <summary>
    /// Prepares this role for the results screen. The local player's role is placed in front of the camera, and all other roles are moved
    /// out of view.
    /// </summary>
    public void BeforeMVP()
    {
        gfx?.BeforeMVP();
        // The battle may have ended while the role was stunned, teleporting or invisible.
        SetActive_Renderers(true);
        SetInvisible(false);
        SetMat(RoleMaterialType.Normal);
        animator?.Calm();
        PlayImmediately(GameAnimation.GetAnimRoleCommonName(RoleAnimCommonType.Idle), -1, 1);
        // Skips the cross-fade. Otherwise, a dead role would appear lying on the stage, and then get up.
        animator?.animator?.Advance(0);
        resetShine();
        if (GoHolder.Exists()) StandAlone(GoHolder);
        ui?.Destroy();
        ui = null;
    }

    private void StandAlone(SceneObject holder)
    {
        holder.Active = true;
        holder.Transform.LocalScale = new Vector3(model.meta.scale);
        if (!owner.IsPlayer()) holder.Transform.Position = s_behind;
        else if (Scene.Find(PlaceOfTheBest) is { } place) holder.Transform.Position = place.Transform.Position;
        holder.Transform.Rotation = Quaternion.Identity;
        if (!GoView.Exists()) return;
        GoView.Active = true;
        GoView.Transform.Rotation = Quaternion.Identity;
        // A hit may have moved the body.
        GoView.Transform.LocalPosition = Vector3.Zero;
    }

    /// <summary>
    /// Moves this role to its position in the line-up after the battle. Each side has three positions, the local player's team the first. The
    /// other roles of a larger team stand in a second row, between them.
    /// </summary>
    public void BeforeAccount(SceneObject places)
    {
        const int Row = 3;
        bool isTeammate = owner.IsTeammate();
        string name = GameLogic.s_roles.s_nameRolePosSuffix + (model.TeamIndex % Row + (isTeammate ? 1 : 1 + Row));
        if (places.Child(name) is not { } place)
        {
            GameUtil.LogError("RoleView.BeforeAccount: Can not find role pos gameobject: " + name, GameUtil.CHANNEL_COMMON, true);
            return;
        }
        Vector3 behind = new Vector3(isTeammate ? 0.85f : -0.85f, 0, -1.5f) * (model.TeamIndex / Row);
        if (GoHolder.Exists()) GoHolder.Transform.LocalPosition = place.Transform.LocalPosition + behind;
        if (GoView.Exists()) GoView.Active = true;
        owner.ChangeRotYOnlyInRenderAngle(place.Transform.LocalEuler.Y);
    }
}
