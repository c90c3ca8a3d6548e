using System.Collections.Generic;

namespace Game;

public sealed partial class Battle
{
    // The selector's current result, and the list into which its next filter writes.
    internal List<Role> selected = [], selecting = [];
}
