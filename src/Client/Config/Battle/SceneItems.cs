using System.Collections.Generic;

namespace Game;

// Lists of the types of food, stars, tools and holes that can appear in the current battle. cfg_id is the ID in the config table.

public sealed class FoodItemConfig
{
    public int cfg_id;
}

public sealed class FoodConfig
{
    public List<FoodItemConfig> listFoodItems = [];

    public void Clear() => listFoodItems.Clear();
}

public sealed class StarItemConfig
{
    public int cfg_id;
}

public sealed class StarConfig
{
    public List<StarItemConfig> listStarItems = [];

    public void Clear() => listStarItems.Clear();
}

public sealed class ToolItemConfig
{
    public int cfg_id;
}

public sealed class ToolConfig
{
    public List<ToolItemConfig> listToolItems = [];

    public void Clear() => listToolItems.Clear();
}

public sealed class HoleItemConfig
{
    public int cfg_id;
}

public sealed class HoleConfig
{
    public List<HoleItemConfig> listHoleItems = [];

    public void Clear() => listHoleItems.Clear();
}
