using System;

namespace Game;

/// <summary>The comparison operators of conditions.</summary>
public enum OperationType { LSSOperation, LEQOperation, EQUOperation, NEQOperation, GTROperation, GEQOperation, InOperation, NotInOperation, Count }

public static class Operation
{
    /// <summary>The operators as written in tables, indexed by <see cref="OperationType"/>.</summary>
    private static readonly string[] s_strOpNames = ["<", "<=", "==", "!=", ">", ">=", "in", "notin"];

    /// <summary>Parses an operator. Returns <see cref="OperationType.Count"/> if it is unknown.</summary>
    public static OperationType Find(string name)
    {
        int type = Array.IndexOf(s_strOpNames, name);
        return type < 0 ? OperationType.Count : (OperationType)type;
    }

    public static bool GetResult(this OperationType type, int v1, int v2) => type switch
    {
        OperationType.LSSOperation => v1 < v2,
        OperationType.LEQOperation => v1 <= v2,
        OperationType.GTROperation => v1 > v2,
        OperationType.GEQOperation => v1 >= v2,
        OperationType.EQUOperation or OperationType.InOperation => v1 == v2,
        OperationType.NEQOperation or OperationType.NotInOperation => v1 != v2,
        _ => false,
    };
}
