using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>Keeps creatures for use and for reuse, by their skin.</summary>
public sealed partial class NeutralPool
{
    public sealed class NeutralCategory
    {
        public RoleItemConfig item = null!;
        public string name_role = "";

        /// <summary>How many are made in advance.</summary>
        public int initCount;
        public SceneObject? goParent;
    }

    public readonly Dictionary<int, NeutralCategory> mapNeutralCategory = [];

    public void Init() { }
    public void Destroy() { }
}
