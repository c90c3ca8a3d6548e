using System.Linq;
using Zorva.Engine;

namespace Game;

public static class TransformExtensions
{
    public static Transform[] GetAllChild(this Transform This) => This.Children.ToArray();

    /// <summary>Returns the direct children. The parameter has no effect: inactive children are always included.</summary>
    public static Transform[] GetAllChild(this Transform This, bool includeInactive) => This.GetAllChild();

    public static string GetFullPath(this Transform self) => self.Owner.GetPath();
}
