using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Whale.Analyzers;

/// <summary>Forbids calling a coroutine like any other method, because none of its code would run.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class CoroutineAnalyzer : DiagnosticAnalyzer
{
    const string CoroutineType = "System.Collections.Generic.IEnumerator<Whale.Engine.Wait>";

    static readonly DiagnosticDescriptor Rule = new(
        "WHALE003",
        "Coroutine that never runs",
        "This call only creates the coroutine and doesn't run it: write 'Run({0})'",
        "Whale",
        DiagnosticSeverity.Error,
        isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterOperationAction(Check, OperationKind.ExpressionStatement);
    }

    static void Check(OperationAnalysisContext context)
    {
        // A call that is a whole statement doesn't use the coroutine that it returns.
        var statement = (IExpressionStatementOperation)context.Operation;
        if (statement.Operation is not IInvocationOperation call) return;
        // A method such as Stack<T>.Pop may be called, because it only returns a coroutine that exists already. Its declared type is T.
        var declaredType = call.TargetMethod.OriginalDefinition.ReturnType.ToDisplayString();
        if (declaredType != CoroutineType) return;

        var diagnostic = Diagnostic.Create(Rule, call.Syntax.GetLocation(), call.Syntax);
        context.ReportDiagnostic(diagnostic);
    }
}
