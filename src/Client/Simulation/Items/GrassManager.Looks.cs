#pragma warning disable RS0030 // Visual only: what the local player sees of the grass.

using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

public sealed partial class GrassManager
{
    /// <summary>The height of a flattened tuft, relative to an upright one.</summary>
    public const float FLASER_SCALE = 0.2f;

    /// <summary>The duration of the shaking animation in seconds.</summary>
    public const float SHAKE_TIME = MathF.PI / 10;

    private const float SeenThrough = 0.5f;

    private static readonly int hash_Alpha = Shader.PropertyId("_Alpha");
    private static readonly int hash_ShakeTime = Shader.PropertyId("_ShakeTime");

    // Renderers expect an array of materials. These arrays are created in advance, to avoid allocations when the grass changes.
    private Material?[]? matNormal, matAlpha;
    private Material? matShake;

    private void LoadMaterials()
    {
        if (!Battle.Current.hasViews) return;
        GrassConfig_Lua looks = GameMain.s_gameConfig.sceneConfig.grassConfig;
        matNormal = Load(looks.normal) is { } normal ? [normal] : null;
        matAlpha = Load(looks.alpha) is { } alpha ? [alpha] : null;
        matShake = Load(looks.shake);
    }

    private static Material? Load(string path) => (GameMain.s_assetsManager.GetAsset(path) as Material)?.Copy();

    private void Show(Main main, GrassOneConfig tuft)
    {
        if (!Battle.Current.hasViews || !tuft.goConfig.Exists()) return;
        main.mr = tuft.goConfig.First<Renderer>(true);
        main.Wear(matNormal);
    }

    /// <summary>
    /// Updates how a role in grass looks to the local player. The grass around a teammate becomes transparent. Any other living role is
    /// hidden, unless the local player can see into its grass or a hit has revealed it.
    /// </summary>
    private void refreshLook(Role role, WorldObjectStateGrass? grass)
    {
        if (role.view == null) return;
        bool isShared = SharesSight(role);
        role.view.state.IsInGrass = role.model.Alive && !isShared && grass is { isVisibleFromAttack: false, isAlpha: true } && !IsSeen(grass.body!.gc.id, grass.grassIndex);
        if (isShared && grass != null) Paint(grass.body!.gc.id);
        role.view.CheckActive();
    }

    /// <summary>
    /// Returns whether the local player sees what a role sees. This is the case for teammates, and for all roles once the player has been
    /// eliminated and only watches.
    /// </summary>
    private static bool SharesSight(Role role) =>
        role.IsTeammate() || GameLogic.s_match.matchMeta.life_max > 0 && GameLogic.s_roles.player is { model.Life: <= 0 };

    /// <summary>
    /// Returns whether the local player can see into a tuft. This requires a role that is hiding near the tuft in the same patch, and whose
    /// sight the player shares.
    /// </summary>
    private static bool IsSeen(int id, int index)
    {
        foreach (Role role in GameLogic.s_roles.All())
        {
            if (SharesSight(role) && role.model.GetGrassState() is { isAlpha: true } near
                && near.body!.gc.id == id && near.neighbors.ContainsKey(index)) return true;
        }
        return false;
    }

    /// <summary>Updates which tufts of a patch are transparent. Called after a role has left the patch.</summary>
    public void ClearGrassMat(GrassConfig_Fix grass) => this.Try(grass.gc.id, static (patches, id) => patches.Paint(id));

    /// <summary>Makes a patch's tufts transparent where the local player can see into them, and opaque elsewhere.</summary>
    private void Paint(int id)
    {
        foreach (Main main in mapGrassMains[id])
        {
            if (main.mr == null || mapGrassFlaser[id].ContainsKey(main.index)) continue;
            bool isSeen = IsSeen(id, main.index);
            if (mapGrassShake[id].ContainsKey(main.index)) main.mr.SharedMaterial?.SetFloat(hash_Alpha, isSeen ? SeenThrough : 1);
            else main.Wear(isSeen ? matAlpha : matNormal);
        }
    }

    /// <summary>Animates the tufts that are shaking or growing back.</summary>
    public void Render(float dt)
    {
        foreach (int id in listGrassIDs)
        {
            if (mapGrassFlaser[id].Count + mapGrassShake[id].Count == 0) continue;
            foreach (Main main in mapGrassMains[id])
            {
                if (mapGrassFlaser[id].ContainsKey(main.index)) main.RenderGrowth(GameLogic.s_roles.player?.view?.Ratio ?? 1);
                else if (mapGrassShake[id].ContainsKey(main.index) && main.HasShaken(dt)) StopShaking(id, main);
            }
        }
    }

    private void StopShaking(int id, Main main)
    {
        mapGrassShake[id].Remove(main.index);
        main.Wear(IsSeen(id, main.index) ? matAlpha : matNormal);
    }

    public sealed partial class Main
    {
        /// <summary>The tuft's renderer. Null if this client doesn't render the battle.</summary>
        public Renderer? mr;

        // Each tuft shakes with its own timing, so it needs its own material, created when it first shakes.
        private Material?[]? _shaking;

        private float _shaken;

        // The tuft's height at the start and at the end of the current logic frame. Rendered frames interpolate between them.
        private float _scale, _aimScale;

        private void Restart() => _shaken = 0;

        public void Wear(Material?[]? material) => mr.Try(material, static (renderer, material) =>
        {
            if (material != null && renderer.SharedMaterials != material) renderer.SharedMaterials = material;
        });

        public void WearShaking(Material? material)
        {
            if (mr == null || material == null) return;
            Wear(_shaking ??= [material.Copy()]);
            // Paint makes the tuft transparent in the same logic frame if the local player can see into it.
            _shaking[0]!.SetFloat(hash_Alpha, 1);
        }

        public bool HasShaken(float dt)
        {
            _shaken = MathF.Min(_shaken + dt, SHAKE_TIME);
            mr?.SharedMaterial?.SetFloat(hash_ShakeTime, _shaken);
            return _shaken >= SHAKE_TIME;
        }

        public void LieDown() => SetHeight(_scale = _aimScale = FLASER_SCALE);

        public void Grow(int frames)
        {
            SetHeight(_scale = _aimScale);
            _aimScale = FLASER_SCALE + (1 - FLASER_SCALE) * frames / FLASER_FRAME;
        }

        public void RenderGrowth(float ratio)
        {
            if (afterFlaser) SetHeight(_scale + ratio * (_aimScale - _scale));
        }

        private void SetHeight(float height) => mr.Try(height, static (renderer, height) => renderer.Transform.LocalScale = new Vector3(1, 1, height));
    }
}
