/*
 * Creates a Bridge for each bridge area of the map in Init, tracks the role ids on it through Add
 * and Delete, and switches its particle effect in Simulate to match whether it is occupied.
 */
using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>Keeps track of which roles are on which bridge.</summary>
public sealed class BridgeManager
{
    public readonly Dictionary<int, Bridge> mapBridges = [];

    /// <summary>All bridges, in the order in which the map lists them.</summary>
    public readonly List<Bridge> listBridges = [];

    public void Init()
    {
        foreach (CollideConfig_Fix area in GameMain.s_gameConfig.listTerrains)
        {
            if (area.cc.terrainAreaType != AreaTerrainType.Bridge) continue;
            Bridge bridge = new(area.cc.id) { pts = Battle.Current.hasViews ? area.cc.goGfx?.First<ParticleSystem>(true) : null };
            bridge.pts?.Stop();
            mapBridges[bridge.id] = bridge;
            listBridges.Add(bridge);
        }
    }

    /// <summary>
    /// Throws KeyNotFoundException unless Init has registered the bridge id. Adding a role twice
    /// changes nothing, because roles is a set.
    /// </summary>
    public void Add(int bridgeId, int ownerId) => mapBridges[bridgeId].roles.Add(ownerId);

    public void Delete(int bridgeId, int ownerId) => mapBridges[bridgeId].roles.Remove(ownerId);

    public void Simulate()
    {
        foreach (Bridge bridge in listBridges)
        {
            // Skips effects already in the right state, such as playing with 2 roles or stopped
            // with 0.
            if (!bridge.pts.Exists() || bridge.pts.IsPlaying == bridge.roles.Count > 0) continue;
            if (bridge.pts.IsPlaying) bridge.pts.Stop();
            else bridge.pts.Play();
        }
    }
}
