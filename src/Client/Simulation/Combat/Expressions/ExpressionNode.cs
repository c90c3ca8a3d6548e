using System.Collections.Generic;

namespace Game;

public enum ExpressionOperator { Const, Sum, Minus, Product, Div, Mod, Min, Max }

/// <summary>A formula or a part of one. Immutable, and therefore shared by all roles and battles.</summary>
public sealed class ExpressionNode
{
    private readonly ExpressionOperator _type;
    private readonly int _number;
    private readonly ExpressionParamType _param = ExpressionParamType.Count;
    private readonly ExpressionNode[] _arguments = [];

    /// <summary>
    /// Errors in the formula that don't prevent its evaluation. Name is the unknown parameter, or null for other kinds of errors.
    /// </summary>
    public readonly List<(string Problem, string? Name)> Faults = [];

    /// <summary>Probable mistakes in the formula, for modders: missing arguments, and parts that the evaluation ignores.</summary>
    public readonly List<string> Warnings = [];

    public ExpressionNode(int number) => _number = number;

    public ExpressionNode(string name)
    {
        _param = ExpressionManager.FindParam(name);
        if (_param == ExpressionParamType.Count) Faults.Add(("Can not find expression key action: ", name));
        else Params = 1 << (int)_param;
    }

    public ExpressionNode(ExpressionOperator type, ExpressionNode[] arguments)
    {
        (_type, _arguments) = (type, arguments);
        foreach (ExpressionNode argument in arguments)
        {
            Params |= argument.Params;
            Faults.AddRange(argument.Faults);
            Warnings.AddRange(argument.Warnings);
        }
        if (type < ExpressionOperator.Div) return;
        if (arguments.Length < 2) Faults.Add(($"{ExpressionParser.NameOf(type)} needs 2 arguments", null));
        else if (type <= ExpressionOperator.Mod && arguments[1].IsZero) Faults.Add(($"{ExpressionParser.NameOf(type)} with 0 as its second argument", null));
    }

    /// <summary>The parameters that the formula uses, as a bit mask of <see cref="ExpressionParamType"/>.</summary>
    public int Params { get; }

    private bool IsZero => _type == ExpressionOperator.Const && _param == ExpressionParamType.Count && _number == 0;

    /// <summary>Evaluates the formula with 32-bit integers that wrap on overflow. Dividing by zero returns 0.</summary>
    /// <param name="values">The parameters, indexed by <see cref="ExpressionParamType"/>.</param>
    public int Caculate(int[] values)
    {
        switch (_type)
        {
            case ExpressionOperator.Const: return _param == ExpressionParamType.Count ? _number : values[(int)_param];
            case ExpressionOperator.Minus: return -_arguments[0].Caculate(values);
            case ExpressionOperator.Sum:
                int sum = 0;
                foreach (ExpressionNode node in _arguments) sum += node.Caculate(values);
                return sum;
            case ExpressionOperator.Product:
                int product = 1;
                foreach (ExpressionNode node in _arguments) product *= node.Caculate(values);
                return product;
        }

        // Calculate with 64 bits: with 32 bits, int.MinValue / -1 would throw.
        long a = _arguments[0].Caculate(values), b = _arguments.Length < 2 ? 0 : _arguments[1].Caculate(values);
        return _type switch
        {
            ExpressionOperator.Div => b == 0 ? 0 : (int)(a / b),
            ExpressionOperator.Mod => b == 0 ? 0 : (int)(a % b),
            ExpressionOperator.Min => (int)(a < b ? a : b),
            _ => (int)(a > b ? a : b),
        };
    }
}
