using System.Collections.Generic;

namespace Game;

public sealed partial class Battle
{
    // What the selector has chosen, and the list that its next filter fills.
    internal List<Role> selected = [], selecting = [];
}
