using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Zorva.Analyzer;

/// <summary>
/// Refuses floating point where .editorconfig bans what differs between machines. The list of banned symbols can't:
/// plain arithmetic names no symbol. Same number as that list, so that one pragma with its reason lifts both.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class FloatAnalyzer : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Rule = new(
        "RS0030", "Floating point in the simulation", "'{0}' counts in floating point, which differs between machines: the simulation counts in Fix",
        "Determinism", DiagnosticSeverity.Warning, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        // A float is either declared or comes out of a literal or a member; the rest follows from these.
        context.RegisterSyntaxNodeAction(CheckDeclared, SyntaxKind.PredefinedType);
        context.RegisterOperationAction(CheckValue,
            OperationKind.Literal, OperationKind.Invocation, OperationKind.FieldReference, OperationKind.PropertyReference);
    }

    private static void CheckDeclared(SyntaxNodeAnalysisContext context)
    {
        var type = (PredefinedTypeSyntax)context.Node;
        if (type.Keyword.Kind() is SyntaxKind.FloatKeyword or SyntaxKind.DoubleKeyword or SyntaxKind.DecimalKeyword)
            context.ReportDiagnostic(Diagnostic.Create(Rule, type.GetLocation(), type));
    }

    private static void CheckValue(OperationAnalysisContext context)
    {
        if (context.Operation.Type?.SpecialType is SpecialType.System_Single or SpecialType.System_Double or SpecialType.System_Decimal)
            context.ReportDiagnostic(Diagnostic.Create(Rule, context.Operation.Syntax.GetLocation(), context.Operation.Syntax));
    }
}
