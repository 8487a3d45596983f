using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Whale.Analyzers;

/// <summary>Forbids async void methods and lambdas. Their exceptions can't be caught and would end the app.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class AsyncVoidAnalyzer : DiagnosticAnalyzer
{
    static readonly DiagnosticDescriptor Rule = new(
        "WHALE004",
        "Async method that returns void",
        "An exception in this async method would crash the app: return a Task, and pass it to 'Log.Watch'",
        "Whale",
        DiagnosticSeverity.Error,
        isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterSymbolAction(
            found => Check((IMethodSymbol)found.Symbol, found.ReportDiagnostic),
            SymbolKind.Method);
        context.RegisterOperationAction(
            found => Check(((ILocalFunctionOperation)found.Operation).Symbol, found.ReportDiagnostic),
            OperationKind.LocalFunction);
        context.RegisterOperationAction(
            found => Check(((IAnonymousFunctionOperation)found.Operation).Symbol, found.ReportDiagnostic),
            OperationKind.AnonymousFunction);
    }

    static void Check(IMethodSymbol method, Action<Diagnostic> report)
    {
        if (method.IsAsync && method.ReturnsVoid) report(Diagnostic.Create(Rule, method.Locations[0]));
    }
}
