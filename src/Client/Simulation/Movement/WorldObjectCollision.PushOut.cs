namespace Game;

// Pushes an object out of the obstacles that its next position overlaps. Afterwards, the object just touches the obstacle. Water is
// different: it only stops the object's centre, which can go right up to the edge.
public abstract partial class WorldObjectCollision
{
    /// <summary>
    /// Finds the side of the box that stops the object. Normally, this is the side that the object reaches first in its direction of
    /// movement. If the object is already inside the box, because it has grown or has just landed there, the nearest side is used.
    /// </summary>
    /// <param name="line">
    /// Set to the line that the object's centre can't cross. It is one radius outside this side or, for water, the side itself.
    /// </param>
    public void GetAdjustAngle(CollideConfig_Fix rect, CollisionLine line)
    {
        Fix px = model.coord.x, pz = model.coord.z;
        Fix left = HeldLeft(rect), right = HeldRight(rect), bottom = HeldBottom(rect), top = HeldTop(rect);

        if ((model.IsScaleChanging() || CheckStrength) && left < px && px < right && bottom < pz && pz < top)
        {
            Fix dx = px - rect.x, dz = pz - rect.z;
            if (FixMath.Abs(dz * rect.w) < FixMath.Abs(rect.h * dx)) Hold(line, CollisionLine.lineType.x, dx > 0 ? right : left);
            else Hold(line, CollisionLine.lineType.z, dz > 0 ? top : bottom);
            return;
        }

        int angle = model.Angle;
        if (angle is < 0 or >= 360)
        {
            line.type = CollisionLine.lineType.nil;
            return;
        }

        bool isRightward = angle is < 90 or > 270, isUpward = angle is > 0 and < 180;
        Fix sideX = isRightward ? left : right, sideZ = isUpward ? bottom : top;
        bool holdsZ;
        if (angle is 0 or 180) holdsZ = false;
        else if (angle is 90 or 270) holdsZ = true;
        else if (isRightward ? px > left : px < right) holdsZ = true;
        else if (isUpward ? pz > bottom : pz < top) holdsZ = false;
        else holdsZ = FixMath.Abs(sideZ - pz) > FixMath.Abs(FixMath.Tan(angle)) * FixMath.Abs(sideX - px);

        if (holdsZ) Hold(line, CollisionLine.lineType.z, sideZ);
        else Hold(line, CollisionLine.lineType.x, sideX);
    }

    private static void Hold(CollisionLine line, CollisionLine.lineType type, Fix coord)
    {
        line.type = type;
        line.coord = coord;
    }

    // Water only stops the object's centre, so the rest of the object may extend over the water.
    private Fix RadiusAgainst(CollideConfig_Fix rect) => rect.cc.terrainAreaType == AreaTerrainType.Water ? 0 : model.RealRadius;

    /// <summary>
    /// Returns true if a dash slides along a side of a box, or false if it stops there. This depends on the direction in which the object
    /// is steered, not on the direction of the dash.
    /// </summary>
    public bool AllowRectShiftAngle(CollisionLine.lineType type)
    {
        int limit = LogicConst.g_angleLimit, angle = model.Angle;
        if (type == CollisionLine.lineType.x)
            return (limit < angle && angle < 180 - limit) || (180 + limit < angle && angle < 360 - limit);
        if (90 - limit < angle && angle < 90 + limit) return false;
        return angle <= 270 - limit || angle >= 270 + limit;
    }

    /// <summary>Moves the object's next position out of one obstacle.</summary>
    /// <returns>False if the obstacle stopped a dash. The remaining obstacles can then be ignored.</returns>
    public bool DealOneCollision(CollideConfig_Fix col, WorldObjectStateShift? shiftState) =>
        col.cc.gridAreaType == AreaShapeType.Rect ? DealRect(col, shiftState) : DealCircle(col, shiftState);

    private bool DealRect(CollideConfig_Fix rect, WorldObjectStateShift? shiftState)
    {
        GetAdjustAngle(rect, tempLine);
        if (shiftState != null && !AllowRectShiftAngle(tempLine.type))
        {
            if (manager.GetRectPoint(rect, RadiusAgainst(rect), model.coord, model.nextCoord, out _, false) is { } stop) model.SetNextCoordXZ(stop.x, stop.z);
            return false;
        }
        if (tempLine.type == CollisionLine.lineType.x) model.SetNextCoordX(tempLine.coord);
        else if (tempLine.type == CollisionLine.lineType.z) model.SetNextCoordZ(tempLine.coord);
        return true;
    }

    private bool DealCircle(CollideConfig_Fix col, WorldObjectStateShift? shiftState)
    {
        if (shiftState != null && manager.GetCirclePoint(col, model.RealRadius, model.coord, model.nextCoord) is { } p && LeadsPast(col, p))
        {
            model.SetNextCoordXZ(p.x, p.z);
            return false;
        }

        Fix gx = model.nextCoord.x, gz = model.nextCoord.z, q = model.RealRadius;
        if (gx == col.x)
        {
            if (gz != col.z) model.SetNextCoordZ(col.z + (col.z > gz ? -1 : 1) * (col.r + q));
            return true;
        }
        Fix d2 = (gz - col.z) * (gz - col.z) + (gx - col.x) * (gx - col.x);
        Fix k = (q + col.r) * (q + col.r);
        Fix u = FixMath.SqrtEx((gx - col.x) * (gx - col.x) * k / d2) * (gx < col.x ? -1 : 1);
        Fix v = FixMath.SqrtEx((gz - col.z) * (gz - col.z) * k / d2) * (gz < col.z ? -1 : 1);
        model.SetNextCoordXZ(col.x + u, col.z + v);
        return true;
    }

    // Returns whether the object moves past the obstacle instead of toward its centre. This is the case if, as seen from the contact point
    // p, the directions to the object's next position and to the obstacle's centre differ by more than 30 degrees.
    private bool LeadsPast(CollideConfig_Fix col, CollisionPoint p)
    {
        Fix cx = col.x - p.x, cz = col.z - p.z;
        Fix ax = model.nextCoord.x - p.x, az = model.nextCoord.z - p.z;
        Fix lengthC = FixMath.Sqrt(cx * cx + cz * cz), lengthA = FixMath.Sqrt(ax * ax + az * az);
        if (lengthC == 0 || lengthA == 0) return false;
        return cx / lengthC * (ax / lengthA) + cz / lengthC * (az / lengthA) < FixMath.Cos(30);
    }

    /// <summary>Moves the object's next position out of two boxes that form a corner or a continuous wall.</summary>
    /// <returns>False if the boxes must be handled one at a time.</returns>
    public bool DealTwoRect(CollideConfig_Fix colA, CollideConfig_Fix colB, WorldObjectStateShift? shiftState)
    {
        int angle = model.Angle;
        if (angle is < 0 or >= 360) return false;
        if (angle % 90 == 0)
        {
            if (shiftState != null) return false;
            switch (angle)
            {
                case 0: model.SetNextCoordX(FixMath.Min(HeldLeft(colA), HeldLeft(colB))); break;
                case 90: model.SetNextCoordZ(FixMath.Min(HeldBottom(colA), HeldBottom(colB))); break;
                case 180: model.SetNextCoordX(FixMath.Max(HeldRight(colA), HeldRight(colB))); break;
                case 270: model.SetNextCoordZ(FixMath.Max(HeldTop(colA), HeldTop(colB))); break;
            }
            return true;
        }

        // For each axis, find out which box the object reaches first. Negative means colA, positive means colB.
        bool isRightward = angle is < 90 or > 270, isUpward = angle < 180;
        int firstInZ = isUpward ? Compare(Bottom(colA), Bottom(colB)) : Compare(Top(colB), Top(colA));
        int firstInX = isRightward ? Compare(Left(colA), Left(colB)) : Compare(Right(colB), Right(colA));
        bool result = false;

        bool isFirstA = (firstInZ != 0 ? firstInZ : firstInX) < 0;
        GetAdjustAngle(isFirstA ? colA : colB, tempLine);
        if (shiftState != null && !AllowRectShiftAngle(tempLine.type)) return false;
        if (tempLine.type == CollisionLine.lineType.x)
        {
            CollideConfig_Fix other = isFirstA ? colB : colA;
            if (IsFirst(tempLine.coord, isRightward ? HeldLeft(other) : HeldRight(other), isRightward, out Fix x))
            {
                model.SetNextCoordX(x);
                result = true;
            }
        }

        isFirstA = (firstInX != 0 ? firstInX : firstInZ) < 0;
        GetAdjustAngle(isFirstA ? colA : colB, tempLine);
        if (shiftState != null && !AllowRectShiftAngle(tempLine.type)) return false;
        if (tempLine.type == CollisionLine.lineType.z)
        {
            CollideConfig_Fix other = isFirstA ? colB : colA;
            if (IsFirst(tempLine.coord, isUpward ? HeldBottom(other) : HeldTop(other), isUpward, out Fix z))
            {
                model.SetNextCoordZ(z);
                return true;
            }
        }
        return result;
    }

    // Returns true if the object reaches "side" before "other", or only slightly after it (by less than "near"). Sets "first" to the
    // coordinate that the object reaches first.
    private bool IsFirst(Fix side, Fix other, bool isAscending, out Fix first)
    {
        Fix near = model.RealRadius / LogicConst.g_radiusRaw;
        first = isAscending ? FixMath.Min(side, other) : FixMath.Max(side, other);
        return isAscending ? side - other < near : side - other > 0 - near;
    }

    private static int Compare(Fix a, Fix b) => a < b ? -1 : a > b ? 1 : 0;

    private static Fix Left(CollideConfig_Fix box) => box.x - box.w;
    private static Fix Right(CollideConfig_Fix box) => box.x + box.w;
    private static Fix Bottom(CollideConfig_Fix box) => box.z - box.h;
    private static Fix Top(CollideConfig_Fix box) => box.z + box.h;

    // The x or z coordinates at which the sides of a box stop the object's centre.
    private Fix HeldLeft(CollideConfig_Fix box) => Left(box) - RadiusAgainst(box);
    private Fix HeldRight(CollideConfig_Fix box) => Right(box) + RadiusAgainst(box);
    private Fix HeldBottom(CollideConfig_Fix box) => Bottom(box) - RadiusAgainst(box);
    private Fix HeldTop(CollideConfig_Fix box) => Top(box) + RadiusAgainst(box);
}
