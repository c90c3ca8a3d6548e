using System.Numerics;
using Zorva.Engine;

namespace Game;

// Positions the aiming indicator in each rendered frame.
public partial class RoleOp
{
    /// <summary>True while the player aims from high ground at lower ground. The range rings are then drawn on the lower ground.</summary>
    private bool _isBgOnGround;

    private bool Turns => meta.typeJoystick == SkillOpJoystickType.Free || meta.typeShow != SkillOpShowType.Circle;

    /// <param name="turn">The aim's direction in degrees, counterclockwise as seen from above.</param>
    private void Draw(float turn)
    {
        if (View?.GoHolder is not { } holder) return;
        Vector3 place = holder.Transform.LocalPosition;
        _isBgOnGround = false;
        DrawMain(place, Turned(turn));
        if (meta.bg_num > 0) DrawRing(MeshType.Bg1, place, opScaleRangeMax_ByHoldTime);
        if (meta.bg_num > 1) DrawRing(MeshType.Bg2, place, opScaleRangeMin_ByHoldTime);
    }

    private static Quaternion Turned(float degrees) => Quaternion.CreateFromAxisAngle(-Vector3.UnitY, degrees * Degree);

    private void DrawMain(Vector3 place, Quaternion turn)
    {
        MeshParam main = meshParams[(int)MeshType.Main];
        if (main.goMeshEnable == null || main.goMeshDisable == null) return;
        Quaternion rotation = turn * main.meshTexRot;
        main.meshTexPos.Z = main.meshTexZ * opScaleHeight_ByHoldTime;
        Vector3 at = place + Vector3.Transform(main.meshTexPos, turn);
        if (meta.typeJoystick == SkillOpJoystickType.Free)
            at += Vector3.Transform(Vector3.UnitY, rotation) * (fDirLength - meta.rangeOffset * opScaleRangeMax_ByHoldTime);
        if (meta.meta!.curve_type)
        {
            DrawArc(place, at, turn, rotation);
            return;
        }
        if (Turns) main.Turn(rotation);
        main.Place(at);
        // Set the size even if all scale factors are 1, because the indicator keeps its size from the previous frame.
        if (opScaleRadius_ByHoldTime != 1) Resize(main, opScaleRadius_ByHoldTime, opScaleRadius_ByHoldTime);
        else Resize(main, opScaleWidth_ByHoldTime, opScaleHeight_ByHoldTime);
    }

    private static void Resize(MeshParam param, float x, float y) => param.Scale(new Vector3(param.meshTexScaleX * x, param.meshTexScaleY * y, 1));

    private void DrawRing(MeshType type, Vector3 place, float growth)
    {
        MeshParam ring = meshParams[(int)type];
        if (ring.goMeshEnable == null || ring.goMeshDisable == null) return;
        place += ring.meshTexPos;
        if (_isBgOnGround) place.Y = OpHeight;
        ring.Place(place);
        Resize(ring, growth, growth);
    }

    // Called by the simulation while another player is aiming. dir is in degrees, and dirLen in hundredths of a unit.
    public virtual void UpdateSkillStart(int dir, int dirLen, int holdTime) => Show(DrawOther(dir, dirLen), true);
    public virtual void UpdateSkillProcess(int dir, int dirLen, int holdTime) => DrawOther(dir, dirLen);
    public virtual void UpdateSkillCancel(int dir, int dirLen, int holdTime) => Show(DrawOther(dir, dirLen), false);

    /// <summary>
    /// Positions another player's aiming indicator. Returns the object to show, in the friend or enemy colour, or null if only that player
    /// may see the indicator.
    /// </summary>
    private SceneObject? DrawOther(int dir, int dirLen)
    {
        MeshParam main = meshParams[(int)MeshType.Main];
        bool isFriend = meta.typeVisible == SkillOpVisibleType.Friend || meta.typeVisible == SkillOpVisibleType.Both && Role.IsTeammate();
        SceneObject? shape = meta.typeVisible == SkillOpVisibleType.Self ? null : isFriend ? main.goMeshEnable : main.goMeshDisable;
        if (shape == null || View?.GoHolder is not { } holder) return null;

        Quaternion turn = Turned(dir - CameraUtil.s_RoleAngleConst);
        Quaternion rotation = turn * main.meshTexRot;
        Vector3 place = holder.Transform.LocalPosition + Vector3.Transform(main.meshTexPos, turn);
        // dirLen is in hundredths of a unit. The integer division rounds the distance down to whole units.
        if (meta.typeJoystick == SkillOpJoystickType.Free && dirLen > 0) place += Vector3.Transform(Vector3.UnitY, rotation) * (dirLen / 100);
        shape.Transform.LocalPosition = place;
        shape.Transform.LocalRotation = rotation;
        return shape;
    }
}
