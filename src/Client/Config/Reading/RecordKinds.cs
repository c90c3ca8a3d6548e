using System;
using System.Collections.Generic;

namespace Game;

/// <summary>Reads lists whose records belong to different classes. A number in each row selects the record's class.</summary>
/// <param name="key">Key of the number that selects the class.</param>
/// <param name="missing">Error message for rows without a number. If null, the number defaults to 0.</param>
/// <param name="unknown">Error message for invalid numbers.</param>
/// <param name="create">Creates an empty record for a number, or returns null if it is invalid.</param>
/// <typeparam name="T">Base class of the records.</typeparam>
/// <typeparam name="TType">Enum whose values are the valid numbers.</typeparam>
internal sealed class RecordKinds<T, TType>(string key, string? missing, string unknown, Func<int, T?> create) where T : BaseData, IConfigRecord where TType : struct, Enum
{
    /// <summary>
    /// Reads the records of a list, and returns them sorted by ID. A number in each row selects the record's class. Rows with an invalid
    /// number are reported and skipped.
    /// </summary>
    public List<T> Read(ConfigRow owner, string list)
    {
        var records = new List<T>();
        foreach (ConfigRow row in owner.Rows(list))
        {
            int kind = row.Int(key, missing == null ? 0 : -1);
            if (create(kind) is { } record) records.Add(row.Fill(record));
            else if (kind == -1 && missing != null) row.Complain(missing, GameUtil.CHANNEL_SKILL, $"{key}: is required: a {typeof(TType)}");
            else row.Complain(unknown + kind, GameUtil.CHANNEL_SKILL, $"{key}: must be a {typeof(TType)}, not {kind}");
        }
        RecordSort.ById(records);
        return records;
    }
}
