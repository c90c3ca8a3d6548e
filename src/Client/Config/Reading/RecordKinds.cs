using System;
using System.Collections.Generic;

namespace Game;

/// <summary>Reads lists whose rows say by number which kind of record they are.</summary>
/// <param name="key">Where the number stands.</param>
/// <param name="missing">What is told of a row without a number. Without a message such a row is of kind 0.</param>
/// <param name="unknown">What is told of a number without a kind.</param>
/// <param name="create">Gives the record for a kind, if there is one.</param>
/// <typeparam name="T">What all of them have in common.</typeparam>
/// <typeparam name="TType">Names the kinds.</typeparam>
internal sealed class RecordKinds<T, TType>(string key, string? missing, string unknown, Func<int, T?> create) where T : BaseData, IConfigRecord where TType : struct, Enum
{
    /// <summary>The records by ascending id; rows of no kind are left out.</summary>
    public List<T> Read(ConfigRow owner, string list)
    {
        var records = new List<T>();
        foreach (ConfigRow row in owner.Rows(list))
        {
            int kind = row.Int(key, missing == null ? 0 : -1);
            if (create(kind) is { } record) records.Add(row.Fill(record));
            else if (kind == -1 && missing != null) row.Complain(missing, GameUtil.CHANNEL_SKILL, $"{key}: is needed: a {typeof(TType)}");
            else row.Complain(unknown + kind, GameUtil.CHANNEL_SKILL, $"{key}: must be a {typeof(TType)}, not {kind}");
        }
        RecordSort.ById(records);
        return records;
    }
}
