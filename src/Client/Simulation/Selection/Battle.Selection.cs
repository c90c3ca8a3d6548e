using System.Collections.Generic;

namespace Game;

public sealed partial class Battle
{
    // Used by Selector: the currently selected roles, and the list to which the next filter writes its result.
    internal List<Role> selected = [], selecting = [];
}
