using System;
using System.Numerics;
using System.Runtime.CompilerServices;
using Zorva.Engine;

namespace Game;

// Draws the trajectory of a throw: an arc that is stretched from the role to the point of impact.
public partial class RoleOp
{
    private const int ArcRows = 101;

    /// <summary>The arc meshes, one per configuration, shared by all roles.</summary>
    private static readonly ConditionalWeakTable<OpMeta, Mesh> s_mapMesh = [];

    private static readonly int hash_TopZ = GameHash.GetShaderHash(ShaderHashType.Op_ClipTopZ);
    private static readonly int hash_TailZ = GameHash.GetShaderHash(ShaderHashType.Op_ClipTailZ);

    // The materials of the aiming arc: one for when the skill can be used, one for when it can't. Their shader can hide the part of the arc
    // that lies inside raised ground.
    private Material?[]? _arcs;

    private readonly PosInfo _landing = new();
    private bool _loggedHeight;

    private void MakeArc(int index)
    {
        if (TextureOf(MeshType.Curve, index) is not { } part) return;
        MeshParam param = meshParams[(int)MeshType.Curve];
        SkillOpTexMeta? textures = GameMain.s_gameConfig.skillOpTexMetas.Get(part.texID);
        Mesh mesh = createMesh(meta, param);
        param.otm = part;
        param.goMeshEnable = MakeArcSide("enable", textures?.tex_enable, mesh);
        param.goMeshDisable = MakeArcSide("disable", textures?.tex_disable, mesh);
        _arcs = [param.goMeshEnable.Get<MeshRenderer>()!.Material, param.goMeshDisable.Get<MeshRenderer>()!.Material];
        Clip(0, meta.height);
    }

    private SceneObject MakeArcSide(string side, string? texture, Mesh mesh)
    {
        SceneObject made = new($"{SlotName}_curve_{side}", GameMain.s_goOpRoot);
        MeshRenderer renderer = made.Add<MeshRenderer>();
        renderer.Mesh = mesh;
        string? path = meta.meta!.prefab_material4;
        if (ResourceManagerUtil.GetAsset(path) is Material material) renderer.SharedMaterial = material;
        else LogMissing("RoleOp.initMeshCurve: Can not find material curve: " + path);
        SetUp(renderer, texture, "RoleOp.initMeshCurve: Can not find tex curve: ");
        return made;
    }

    private static Mesh createMesh(OpMeta meta, MeshParam param)
    {
        param.meshCurve_A = -4 * meta.curve_h / (meta.height * meta.height);
        param.meshCurve_B = meta.curve_h;
        if (s_mapMesh.TryGetValue(meta, out Mesh? known) && known.Exists()) return known;

        Vector3[] places = new Vector3[ArcRows * 2];
        Vector2[] uv = new Vector2[ArcRows * 2];
        int[] corners = new int[(ArcRows - 1) * 6];
        for (int i = 0; i < ArcRows; i++)
        {
            float z = meta.height / 100 * i, off = z - meta.height / 2;
            float y = param.meshCurve_B + param.meshCurve_A * off * off;
            float v = 20 * (1 - i * meta.curve_h * meta.height / 750);
            places[2 * i] = new Vector3(-meta.width / 2, y, z);
            places[2 * i + 1] = new Vector3(meta.width / 2, y, z);
            uv[2 * i] = new Vector2(0, v);
            uv[2 * i + 1] = new Vector2(1, v);
        }
        for (int i = 0; i < ArcRows - 1; i++)
        {
            ReadOnlySpan<int> quad = [2 * i, 2 * i + 3, 2 * i + 1, 2 * i, 2 * i + 2, 2 * i + 3];
            quad.CopyTo(corners.AsSpan(6 * i));
        }
        Mesh mesh = new() { Name = "Arc", Vertices = places, Uv = uv, Triangles = corners };
        s_mapMesh.AddOrUpdate(meta, mesh);
        return mesh;
    }

    /// <summary>Shows only the part of the arc between two positions along its length.</summary>
    private void Clip(float top, float tail)
    {
        if (_arcs == null) return;
        foreach (Material? arc in _arcs)
        {
            arc?.SetFloat(hash_TopZ, top);
            arc?.SetFloat(hash_TailZ, tail);
        }
    }

    /// <summary>
    /// Draws the arc of a throw from the role to the point of impact, and marks this point. A throw that would leave the map is shortened.
    /// </summary>
    private void DrawArc(Vector3 from, Vector3 to, Quaternion turn, Quaternion rotation)
    {
        MeshParam main = meshParams[(int)MeshType.Main], arc = meshParams[(int)MeshType.Curve];
        bool isInside = !KeepOnMap(from, ref to);
        float start = 0, end = meta.height, level = from.Y + OpHeight;
        if (!isInside) Clip(start, end);
        else if (meta.fix >= 1 && meta.collide)
        {
            FindHeights(from, ref to, ref start, ref end, ref level);
            Clip(start, end);
        }
        main.Place(to);
        main.Turn(rotation);
        if (arc.goMeshEnable == null) return;

        Vector2 way = new(to.X - from.X, to.Z - from.Z);
        Vector2 begin = new Vector2(from.X, from.Z) - way * start / (end - start);
        arc.Place(new Vector3(begin.X, level, begin.Y));
        arc.Turn(turn);
        arc.Scale(new Vector3(opScaleWidth_ByHoldTime, 1, way.Length() / (end - start)));
    }

    /// <summary>
    /// Shortens a throw that would leave the map, so that it ends at the border. Returns whether this was necessary. The distance that is
    /// sent to the server is shortened, too.
    /// </summary>
    private bool KeepOnMap(Vector3 from, ref Vector3 to)
    {
        float margin = meta.fix / 100f;
        float share = Math.Min(Share(from.X, to.X, margin, TerrainParam.s_gridFloatLenX), Share(from.Z, to.Z, margin, TerrainParam.s_gridFloatLenZ));
        if (share == float.PositiveInfinity) return false;
        share = Math.Min(share, 1);
        to = new Vector3(from.X + (to.X - from.X) * share, to.Y, from.Z + (to.Z - from.Z) * share);
        fDirLength = new Vector2(to.X - from.X, to.Z - from.Z).Length();
        fDirLengthNormal = fDirLength / meta.rangeMax;
        return true;
    }

    /// <summary>
    /// Returns where the throw crosses the map's border on one axis, as a fraction of the throw's length. Returns 0 if the role is already
    /// closer to the border than the margin, and infinity if the throw ends within the map.
    /// </summary>
    private static float Share(float from, float to, float margin, float length)
    {
        if (to >= margin && to <= length - margin) return float.PositiveInfinity;
        float border = to < margin ? margin : length - margin;
        return to == from ? 1 : MathF.Max((border - from) / (to - from), 0);
    }

    private void FindHeights(Vector3 from, ref Vector3 to, ref float start, ref float end, ref float level)
    {
        CollideConfig_Fix? own = Role.model.GetHighLandState()?.body;
        CollideConfig_Fix? there = HighLandAt(to) ?? WorldObjectView.ObstacleAt(to);
        if (there != null && own == null)
        {
            float rise = there.f_heightClimb.toFloat() - from.Y;
            end = meta.height / 2 + FromMiddle(rise, there, from.Y);
            to.Y = from.Y + rise + OpHeight;
            level = from.Y;
        }
        else if (there == null && own != null)
        {
            start = meta.height / 2 - FromMiddle(own.f_heightClimb.toFloat() - OpHeight, own, from.Y);
            to.Y = level = OpHeight;
            _isBgOnGround = true;
        }
    }

    private CollideConfig_Fix? HighLandAt(Vector3 place)
    {
        Fix x = Fix.Ratio((int)(place.X * 100), 100), z = Fix.Ratio((int)(place.Z * 100), 100);
        _landing.Set(x, z, Fix.Ratio(meta.fix, 100));
        if (!GameLogic.s_collision.IsPosLegal(_landing, aboveCol: true)) GameLogic.s_collision.GetNearLegalPos(_landing, out x, out z);
        return GameLogic.s_collision.GetPosTerrain(x, z, aboveCol: true) is { type: AreaTerrainType.HighLand, body: { cc.canClimb: true } body } ? body : null;
    }

    /// <summary>Returns the horizontal distance from the arc's highest point to the point where the arc has the given height.</summary>
    private float FromMiddle(float height, CollideConfig_Fix ground, float roleHeight)
    {
        MeshParam arc = meshParams[(int)MeshType.Curve];
        if (height > MathF.Abs(arc.meshCurve_B) && !_loggedHeight)
        {
            _loggedHeight = true;
            GameUtil.LogError($"RoleOp.updateMesh: Col name: {ground.cc.name}, id: {ground.cc.id}, col height: {ground.f_heightClimb.toFloat()}, role height: {roleHeight}, "
                + $"real height: {height}, curve height: {arc.meshCurve_B}, col height can not > curve height !", GameUtil.CHANNEL_SKILL, true);
        }
        return arc.meshCurve_A == 0 ? meta.height / 2 : MathF.Sqrt(MathF.Max(0, (height - arc.meshCurve_B) / arc.meshCurve_A));
    }
}
