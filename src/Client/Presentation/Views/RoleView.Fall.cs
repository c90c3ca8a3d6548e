using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// The direction in which a role falls when it dies. Dead roles lie on their backs.
public partial class RoleView
{
    /// <summary>Points along the body of a dead role, from its feet to its head, as distances from the role's position.</summary>
    private static readonly float[] s_body = [-0.5f, 0.4f, 0.9f, 1.4f];

    /// <summary>The angles by which a dying role can turn, in degrees. The best one is used, and of equal ones the first.</summary>
    private static readonly float[] s_turns = [0, 45, -45, 90, -90, 135, -135, 180];

    /// <summary>The distance between the role's position and the middle of its body.</summary>
    private const float Middle = 0.8f;

    /// <summary>The distance between the middle of the body and a weapon beside it.</summary>
    private const float Arm = 0.5f;

    /// <summary>The position for which the direction was chosen. If the role is pushed on, another direction may be better.</summary>
    private Vector3 _fallPlace;

    /// <summary>
    /// Turns a dying role so that its body won't hang in the air above water or beside a ledge, or stick in an obstacle. If possible, it
    /// doesn't fall onto a living role either, and there is room for its weapon.
    /// </summary>
    private void TurnToFall()
    {
        Vector3 place = model.coord.toVector3();
        _fallPlace = place;
        float ground = GroundBelow(place);
        Quaternion from = rotation;
        int best = 0;
        foreach (float turn in s_turns)
        {
            Quaternion turned = from * Rotations.FromEuler(new(0, turn, 0));
            Vector3 direction = Vector3.Transform(-Vector3.UnitZ, turned), aside = Vector3.Transform(Vector3.UnitX, turned) * Arm;
            if (!HasRoom(place, direction, ground)) continue;
            int rank = 1;
            if (!IsOccupied(place + direction * Middle)) rank += 2;
            if (HasRoom(place + aside, direction, ground) && HasRoom(place - aside, direction, ground)) rank++;
            if (rank > best) (rotation, best) = (turned, rank);
        }
    }

    private bool IsOccupied(Vector3 place)
    {
        foreach (Role other in GameLogic.s_roles.All())
        {
            if (other != owner && other.model.Alive && Vector3.Distance(other.model.coord.toVector3(), place) < Middle) return true;
        }
        return false;
    }

    private static bool HasRoom(Vector3 place, Vector3 direction, float ground)
    {
        foreach (float part in s_body)
        {
            if (MathF.Abs(GroundBelow(place + direction * part) - ground) > 0.2f) return false;
        }
        return true;
    }
}
