/*
 * Reads one filter of an effect from a config row: its type, and two lists, valid and invalid,
 * whose entries stay text whatever the type.
 */
using System.Collections.Generic;

namespace Game;

public enum FilterType { IdFilter, TagFilter, TargetFilter, StateTypeFilter, Count }

/// <summary>Selects the targets of an effect.</summary>
public sealed class FilterMeta : BaseData, IConfigRecord
{
    public string? meta;
    public FilterType type;
    public List<string> valid = [];
    public List<string> invalid = [];

    public void Read(ConfigRow row)
    {
        id = row.Int("id", -1);
        name = row.Text("name", "");
        meta = row.Text("meta");
        // Uses the same key as the line above: meta keeps the raw text, type the enum value it
        // names.
        type = row.NamedKind<FilterType>("meta", "ConfigManager._parseFilterType: Can not parse filter type by: ");
        valid = row.Texts("valid");
        invalid = row.Texts("invalid");
    }
}
