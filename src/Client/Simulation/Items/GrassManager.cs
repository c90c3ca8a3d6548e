using System;
using System.Collections.Generic;

namespace Game;

/// <summary>
/// Manages the grass, in which roles can hide. Grass grows in patches, which consist of tufts. A tuft can shake, be flattened and grow back.
/// A tuft's index within its patch is row × number of columns + column.
/// </summary>
public sealed partial class GrassManager
{
    /// <summary>The number of logic frames that a flattened tuft takes to grow back.</summary>
    public const int FLASER_FRAME = 20;

    public readonly List<int> listGrassIDs = [];

    // mapGrassShake contains the tufts that are shaking, mapGrassFlaser those that are flattened or growing back. No tuft is in both. The
    // outer key is the patch's id, the inner key is the tuft's index.
    public readonly Dictionary<int, Dictionary<int, Main>> mapGrassShake = [];
    public readonly Dictionary<int, Dictionary<int, Main>> mapGrassFlaser = [];

    /// <summary>All tufts of each patch, in the order in which the map lists them.</summary>
    private readonly Dictionary<int, List<Main>> mapGrassMains = [];

    public void Init()
    {
        LoadMaterials();
        foreach (GrassConfig_Fix grass in GameMain.s_gameConfig.listGrasses)
        {
            List<Main> tufts = [];
            foreach (GrassOneConfig tuft in grass.gc.listGrasses)
            {
                Main main = new(tuft.col + grass.gc.col * tuft.row);
                Show(main, tuft);
                tufts.Add(main);
            }
            listGrassIDs.Add(grass.gc.id);
            mapGrassMains[grass.gc.id] = tufts;
            mapGrassShake[grass.gc.id] = new(tufts.Count);
            mapGrassFlaser[grass.gc.id] = new(tufts.Count);
        }
    }

    public bool IsGrassExist(GrassConfig_Fix grass, int index) => grass.gc.GetGrassByIndexXZ(index) != null;

    /// <param name="xIndex">Despite its name, the tuft's row.</param>
    /// <param name="zIndex">Despite its name, the tuft's column.</param>
    public bool IsGrassExist(GrassConfig_Fix grass, int xIndex, int zIndex) => grass.gc.GetGrassByIndexXZ(xIndex, zIndex) != null;

    /// <summary>Finds a tuft and its neighbours, up to a distance of <paramref name="field"/> rows and columns.</summary>
    public void GetNeighborsIndexes(int id, int index, int field, Dictionary<int, bool> neighbors)
    {
        neighbors.Clear();
        GrassConfig_Fix grass = GameMain.s_gameConfig.GetGrassConfigByID(id)!;
        int cols = grass.gc.col, row = index / cols, col = index % cols;
        for (int x = Math.Max(row - field, 0); x <= Math.Min(row + field, grass.gc.row - 1); x++)
        {
            for (int z = Math.Max(col - field, 0); z <= Math.Min(col + field, cols - 1); z++)
            {
                if (IsGrassExist(grass, x, z)) neighbors.Add(z + cols * x, true);
            }
        }
    }

    /// <summary>Makes a tuft shake. If it is already shaking, the animation restarts. Flattened tufts can't shake.</summary>
    public void Shake(int id, int index)
    {
        if (mapGrassFlaser[id].ContainsKey(index)) return;
        Main main = Find(id, index);
        main.Reset();
        if (mapGrassShake[id].TryAdd(index, main)) main.WearShaking(matShake);
    }

    /// <summary>Flattens a tuft for a number of logic frames.</summary>
    public void Flaser(int id, int index, int duration)
    {
        if (!mapGrassFlaser[id].ContainsKey(index))
        {
            Main main = Find(id, index);
            main.Reset();
            main.LieDown();
            main.Wear(matNormal);
            mapGrassShake[id].Remove(index);
            mapGrassFlaser[id].Add(index, main);
        }
        RefreshFlasee(id, index, duration);
    }

    /// <summary>Updates how long a flattened tuft stays flat. A tuft that is already growing back continues to grow.</summary>
    public void RefreshFlasee(int id, int index, int duration)
    {
        Main main = mapGrassFlaser[id][index];
        // main.frame isn't reset here, so the tuft can stand up again before the new duration is over.
        main.duration = main.afterFlaser ? duration : Math.Max(main.duration - main.frame, duration);
    }

    private Main Find(int id, int index)
    {
        foreach (Main main in mapGrassMains[id])
        {
            if (main.index == index) return main;
        }
        throw new ArgumentException($"Patch {id} has no tuft {index}.");
    }

    public void Simulate()
    {
        refreshGrassView();
        foreach (int id in listGrassIDs)
        {
            Dictionary<int, Main> flat = mapGrassFlaser[id];
            if (flat.Count == 0) continue;
            foreach (Main main in mapGrassMains[id])
            {
                if (flat.ContainsKey(main.index) && HasGrown(main)) flat.Remove(main.index);
            }
        }
    }

    private static bool HasGrown(Main main)
    {
        if (main.roleNum > 0)
        {
            main.frame = 0;
            main.afterFlaser = main.endCache = false;
            main.LieDown();
            return false;
        }
        main.frame++;
        if (!main.afterFlaser && main.frame >= main.duration)
        {
            main.frame -= main.duration;
            main.afterFlaser = true;
        }
        if (!main.afterFlaser) return false;

        // The tuft only counts as upright one logic frame after it has reached its full height, so that the views can show the last step of
        // its growth. Check main.frame again, because a role may have flattened the tuft in the meantime.
        bool grown = main.endCache && main.frame >= FLASER_FRAME;
        main.endCache = main.frame >= FLASER_FRAME;
        main.Grow(Math.Min(main.frame, FLASER_FRAME));
        return grown;
    }

    /// <summary>Updates which roles are hidden, and ends the grass state of roles that have left the grass.</summary>
    private void refreshGrassView()
    {
        List<Role> roles = GameLogic.s_roles.All();
        for (int i = 0; i < roles.Count; i++)
        {
            Role role = roles[i];
            WorldObjectStateGrass? grass = role.model.GetGrassState();
            this.Try((role, grass), static (patches, seen) => patches.refreshLook(seen.role, seen.grass));
            if (grass != null) refreshRoleVisible(role, grass);
        }
    }

    private void refreshRoleVisible(Role role, WorldObjectStateGrass gs)
    {
        GrassConfig_Fix patch = gs.body!;
        if (gs.isLeave)
        {
            role.model.ExitGrass(patch);
            return;
        }
        gs.isAlpha = IsGrassExist(patch, gs.grassIndex) && !mapGrassFlaser[patch.gc.id].ContainsKey(gs.grassIndex);
        bool isHiding = role.model.Alive && gs is { isAlpha: true, isVisibleFromAttack: false, isVisibleFromAttachAlphaCache: false };
        role.view.Try(isHiding, static (view, isHiding) => view.SetAlpha(isHiding));
    }

    /// <summary>A tuft of grass, which can shake, be flattened and grow back.</summary>
    public sealed partial class Main(int index)
    {
        public readonly int index = index;

        /// <summary>
        /// The number of roles that keep the tuft flat. Can become negative, because some roles are subtracted when they leave although
        /// they were never added.
        /// </summary>
        public int roleNum;

        /// <summary>
        /// Logic frames since the tuft was flattened, since the last role left it, or since it began to grow back, whichever happened last.
        /// </summary>
        public int frame;

        /// <summary>The number of logic frames for which the tuft stays flat before it grows back.</summary>
        public int duration;

        /// <summary>Whether the tuft is growing back.</summary>
        public bool afterFlaser;

        /// <summary>
        /// True in the logic frame in which the tuft reaches its full height. The tuft counts as upright from the next frame on.
        /// </summary>
        public bool endCache;

        public void Reset()
        {
            roleNum = frame = duration = 0;
            afterFlaser = endCache = false;
            Restart();
        }
    }
}
