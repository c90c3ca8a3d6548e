using System.Collections.Generic;

namespace Game;

// Handles dashes that hit an obstacle. They slide along its side or bounce off it.
public abstract partial class WorldObjectCollision
{
    private const int Passes = 3;

    // The part of this logic frame's movement that hasn't been checked for collisions yet: its start and its end.
    private FixVec3 _bounceSrc;
    private FixVec3 _bounceAim;

    private void attachLineInfo()
    {
        tempLI.sx = _bounceSrc.x;
        tempLI.sz = _bounceSrc.z;
        tempLI.ax = _bounceAim.x;
        tempLI.az = _bounceAim.z;
        tempLI.r = model.RealRadius;
        tempLI.dis = FixMath.Abs(tempLI.az - tempLI.sz) + FixMath.Abs(tempLI.ax - tempLI.sx);
    }

    private List<CollideConfig_Fix>? ColsAtAim()
    {
        attachLineInfo();
        tempPI.Set(_bounceAim.x, _bounceAim.z, model.RealRadius);
        return manager.GetAllCols(tempPI);
    }

    /// <summary>
    /// Makes a dashing object slide along the side of the obstacle that it hits. An almost head-on hit stops the dash. If the object hits
    /// another obstacle in the same logic frame, it waits there until the next frame.
    /// </summary>
    public void Trace(WorldObjectStateShift shift) => Turn(shift, slides: true);

    /// <summary>Makes a dashing object bounce off a rectangular obstacle. Obstacles of other shapes stop the dash.</summary>
    public void Bounce(WorldObjectStateShift shift) => Turn(shift, slides: false);

    private void Turn(WorldObjectStateShift shift, bool slides)
    {
        _bounceSrc = model.coord;
        _bounceAim = model.nextCoord;
        FixVec3 way = FixVec3.Zero;
        for (int pass = 0; pass < Passes; pass++)
        {
            if (ColsAtAim() is not { } cols) continue;
            FixVec3 hit = FixVec3.Zero, normal = FixVec3.Zero;
            if (!manager.CalLineInterSection(tempLI, cols, ref hit, ref normal))
            {
                EndDash(shift, _bounceAim, way, slides);
                return;
            }
            if (!slides) Mirror(hit, normal, ref way);
            else if (pass > 0 || !Slide(hit, normal, ref way))
            {
                EndDash(shift, hit, way, slides);
                return;
            }
            _bounceSrc = hit;
        }
        model.nextCoord = model.coord;
    }

    // Redirects the rest of the movement along the side of the obstacle that was hit. Returns false if the dash hits this side almost
    // head-on.
    private bool Slide(FixVec3 hit, FixVec3 normal, ref FixVec3 way)
    {
        FixVec3 delta = _bounceAim - _bounceSrc;
        Fix ratio = Rest(hit);
        // The length is calculated from delta.y instead of delta.z, so it ignores the movement along z. Don't correct that: it would change
        // where dashes end.
        Fix length = FixMath.Sqrt((delta.x * delta.x + delta.y * delta.y) * ratio * ratio);
        Fix alongX = FixMath.Abs(delta.x), alongZ = FixMath.Abs(delta.z);
        if (normal.x != 0)
        {
            if (alongZ * 100 <= 26 * alongX) return false;
            int side = delta.z > 0 ? 1 : -1;
            _bounceAim.x = hit.x;
            _bounceAim.z = hit.z + length * side;
            way = new(0, 0, side);
        }
        else if (normal.z != 0)
        {
            if (alongX * 100 <= 26 * alongZ) return false;
            int side = delta.x > 0 ? 1 : -1;
            _bounceAim.z = hit.z;
            _bounceAim.x = hit.x + length * side;
            way = new(side, 0, 0);
        }
        else
        {
            GameUtil.LogError("WorldObjectCollision.Trace: N is empty", GameUtil.CHANNEL_COMMON, true);
        }
        return true;
    }

    private void Mirror(FixVec3 hit, FixVec3 normal, ref FixVec3 way)
    {
        FixVec3 delta = _bounceAim - _bounceSrc;
        Fix ratio = Rest(hit);
        if (normal.x != 0)
        {
            _bounceAim.x = hit.x - delta.x * ratio;
            way = new(-delta.x, 0, delta.z);
        }
        else if (normal.z != 0)
        {
            _bounceAim.z = hit.z - delta.z * ratio;
            way = new(delta.x, 0, -delta.z);
        }
        else
        {
            GameUtil.LogError("WorldObjectCollision.Bounce: N is empty", GameUtil.CHANNEL_COMMON, true);
        }
    }

    // Returns the fraction of the movement that remains after the hit, from 0 to 1.
    private Fix Rest(FixVec3 hit) => (FixMath.Abs(hit.x - _bounceAim.x) + FixMath.Abs(hit.z - _bounceAim.z)) / tempLI.dis;

    private void EndDash(WorldObjectStateShift shift, FixVec3 end, FixVec3 way, bool slides)
    {
        model.SetNextCoordXZ(end.x, end.z);
        shift.Redirect(way);
        if (!GameLog.s_logEnable || !GameLog.IsLog(GameLogType.Skill_StateShiftCollision)) return;
        string what = slides ? "Trace: Shift collision collide, to trace!" : "Bounce: Shift collision collide, to bounce!";
        GameUtil.LogInfo(
            $"WorldObjectCollision.{what} Frame: {shift.frame}, Type: {owner.Type}, ID: {owner.id}, Name: {owner.name}, " +
            $"New shift atom speed: {shift.atomSpeed}", GameUtil.CHANNEL_SKILL, true);
    }
}
