using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>Keeps called creatures for use and for reuse, by their row.</summary>
public sealed partial class SummonPool
{
    public sealed class SummonCategory
    {
        public RoleItemConfig item = null!;
        public string name_role = "";

        /// <summary>How many are made in advance.</summary>
        public int initCount;
        public SceneObject? goParent;
    }

    public readonly Dictionary<int, SummonCategory> mapSummonCategory = [];

    public void Init() { }
    public void Destroy() { }
}
