using System.Collections.Generic;

namespace Game;

public enum ExpressionOperator { Const, Sum, Minus, Product, Div, Mod, Min, Max }

/// <summary>A formula, or a part of one. It never changes, so all roles and battles share it.</summary>
public sealed class ExpressionNode(ExpressionOperator opType, List<ExpressionNode> listNodes)
{
    /// <summary>The name that it stands for; empty for everything but a name.</summary>
    public string Variable { get; init; } = "";

    public int Number { get; init; }

    public List<ExpressionNode> Arguments => listNodes;

    /// <summary>Computes with 32 bits, which wrap. Dividing by zero gives 0, on every client.</summary>
    public int Caculate(Dictionary<string, int> mapValues)
    {
        switch (opType)
        {
            case ExpressionOperator.Const: return Variable == "" ? Number : mapValues.GetValueOrDefault(Variable);
            case ExpressionOperator.Minus: return -listNodes[0].Caculate(mapValues);
            case ExpressionOperator.Sum:
                int sum = 0;
                foreach (ExpressionNode node in listNodes) sum += node.Caculate(mapValues);
                return sum;
            case ExpressionOperator.Product:
                int product = 1;
                foreach (ExpressionNode node in listNodes) product *= node.Caculate(mapValues);
                return product;
        }

        // Divided with 64 bits: the smallest number by -1 would throw.
        long a = listNodes[0].Caculate(mapValues), b = listNodes[1].Caculate(mapValues);
        return opType switch
        {
            ExpressionOperator.Div => b == 0 ? 0 : (int)(a / b),
            ExpressionOperator.Mod => b == 0 ? 0 : (int)(a % b),
            ExpressionOperator.Min => (int)(a < b ? a : b),
            _ => (int)(a > b ? a : b),
        };
    }
}
