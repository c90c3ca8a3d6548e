using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Zorva.Analyzer;

/// <summary>
/// Reports floating-point numbers in the code that must be deterministic. Its folders are listed in .editorconfig. BannedSymbols.txt
/// can't ban these numbers, because plain arithmetic doesn't refer to a symbol. Uses the same diagnostic ID as banned symbols, so that
/// one pragma disables both.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class FloatAnalyzer : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Rule = new(
        "RS0030", "Floating point in the simulation", "'{0}' uses floating point, whose results differ between machines: use Fix in the simulation",
        "Determinism", DiagnosticSeverity.Warning, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        // Checks declarations, literals and members. Almost every floating-point expression contains one of these.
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
