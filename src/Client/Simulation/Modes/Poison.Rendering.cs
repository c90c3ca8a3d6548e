/*
 * Draws the edge of the poison from the rectangle that the simulation shrinks, and only reads that
 * rectangle. Init calls FindWalls if the battle has views, to look up the scene objects and show
 * the starting rectangle. Once the poison spreads, PoisonManager calls Render, which tells Show
 * how far to run ahead of the last logic frame. Objects that weren't found stay null and are
 * skipped.
 */
#pragma warning disable RS0030 // Visual only.

using System.Numerics;
using Zorva.Engine;

namespace Game;

// Renders the poison: a coloured area on the ground, and a wall on each side of the rectangle that is still free of poison.
public sealed partial class Poison
{
    private const int Order = 200;

    private static readonly int s_hollow = Shader.PropertyId("_HollowHalf");
    private static readonly int s_solid = Shader.PropertyId("_SolidHalf");
    /// <summary>
    /// The directions from the centre to the walls, in the order of the numbers in the wall names:
    /// 1 is at +x, 2 at -z, 3 at -x and 4 at +z.
    /// </summary>
    private static readonly Vector3[] s_sides = [Vector3.UnitX, -Vector3.UnitZ, -Vector3.UnitX, Vector3.UnitZ];

    private readonly Renderer?[] _walls = new Renderer?[s_sides.Length];
    private Renderer? _ground;
    private SceneObject? _wallRoot;
    private bool _isShownEverywhere;

    private void FindWalls(JediModeMeta meta)
    {
        SceneObject? root = Scene.FindAny(GameMain.s_gameConfig.sceneConfig.sceneName)?.Child(meta.poison_root_name);
        if (root == null)
        {
            Missing("wall root", meta.poison_root_name);
            return;
        }
        root.Active = true;
        _ground = root.FindDeep(meta.poison_platfond_name, true)?.Get<Renderer>();
        if (_ground == null)
        {
            Missing("wall outer", meta.poison_platfond_name);
            return;
        }
        _wallRoot = root.FindDeep(meta.poison_wall_name, true);
        if (_wallRoot == null)
        {
            Missing("wall inner", meta.poison_wall_name);
            return;
        }
        _ground.SortingOrder = Order;
        if (root.FindDeep("PoisonLedges", true)?.Get<Renderer>() is { } ledges) (ledges.SharedMaterial, ledges.SortingOrder) = (_ground.Material, Order);
        for (int i = 0; i < _walls.Length; i++)
        {
            _walls[i] = _wallRoot.Child($"{meta.poison_wall_name}_{i + 1}")?.Get<Renderer>();
            if (_walls[i] is { } wall) wall.SortingOrder = Order;
        }
        // Render isn't called until the poison starts to spread, so the walls get their first
        // position here.
        Show(ahead: 0);
    }

    private static void Missing(string what, string name) =>
        GameUtil.LogError($"Poison.Init: Can not find {what}: {name}", GameUtil.CHANNEL_COMMON, true);

    public void Render(float dt)
    {
        if (!nil)
        {
            Show(GameLogic.s_ratio * speed.toFloat());
        }
        else if (!_isShownEverywhere)
        {
            // Once nil is true, it stays true until Init, so hiding the walls a single time is
            // enough.
            _isShownEverywhere = true;
            if (_wallRoot != null) _wallRoot.Active = false;
            _ground?.Material?.SetFloat(s_hollow, 0);
        }
    }

    /// <param name="ahead">The distance by which the walls have moved since the last logic frame.</param>
    private void Show(float ahead)
    {
        // All sides move at the same speed, so the centre stays put and half sizes are enough.
        // With left 10, right 50 and ahead 0.5, half.X is 40 / 2 - 0.5 = 19.5.
        Vector3 half = new((right - left).toFloat() / 2 - ahead, 0, (top - bottom).toFloat() / 2 - ahead);
        _ground?.Material?.SetVector(s_hollow, new Vector4(half, 0));
        for (int i = 0; i < _walls.Length; i++)
        {
            if (_walls[i] is not { } wall) continue;
            wall.Owner.Transform.LocalPosition = s_sides[i] * half;
            // The walls to the left and right extend along the z axis.
            wall.Material?.SetFloat(s_solid, s_sides[i].X != 0 ? half.Z : half.X);
        }
    }
}
