using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Whale.Analyzers;

/// <summary>
/// Forbids null checks on variables that hold a node or a component. A destroyed one isn't null, so it would pass the check. The result of
/// a method may be checked, because methods never return destroyed objects.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class NullTestAnalyzer : DiagnosticAnalyzer
{
    static readonly DiagnosticDescriptor Rule = new(
        "WHALE001",
        "Null check on a node or component that may be destroyed",
        "A destroyed '{0}' isn't null, so this null check doesn't detect it: write 'if ({0})'",
        "Whale",
        DiagnosticSeverity.Error,
        isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(start =>
        {
            // Nodes and components are entities. A project without the engine has none.
            if (start.Compilation.GetTypeByMetadataName("Whale.Engine.Entity") is not { } entity) return;
            start.RegisterOperationAction(
                operationContext => Check(operationContext, entity),
                OperationKind.Binary, OperationKind.ConditionalAccess, OperationKind.Coalesce, OperationKind.CoalesceAssignment,
                OperationKind.ConstantPattern, OperationKind.RecursivePattern, OperationKind.DeclarationPattern);
        });
    }

    static void Check(OperationAnalysisContext context, INamedTypeSymbol entity)
    {
        var checkedValue = FindCheckedValue(context.Operation);
        if (checkedValue == null || AllowsNullCheck(checkedValue) || !IsEntity(checkedValue.Type, entity)) return;
        context.ReportDiagnostic(Diagnostic.Create(Rule, context.Operation.Syntax.GetLocation(), checkedValue.Syntax));
    }

    /// <summary>
    /// If the operation is a null check, returns the value that is checked. The last three kinds are patterns, such as <c>x is null</c>,
    /// <c>x is { }</c> and <c>x is Node node</c>.
    /// </summary>
    static IOperation? FindCheckedValue(IOperation operation) => operation switch
    {
        IBinaryOperation { OperatorKind: BinaryOperatorKind.Equals or BinaryOperatorKind.NotEquals } comparison =>
            FindComparedValue(comparison),
        IConditionalAccessOperation access => SourceOf(access.Operation),
        ICoalesceOperation coalesce => SourceOf(coalesce.Value),
        ICoalesceAssignmentOperation assignment => SourceOf(assignment.Target),
        IConstantPatternOperation pattern when IsNull(pattern.Value) => FindMatchedValue(pattern),
        IRecursivePatternOperation pattern when KeepsType(pattern) && !ChecksIsDestroyed(pattern) => FindMatchedValue(pattern),
        IDeclarationPatternOperation pattern when KeepsType(pattern) => FindMatchedValue(pattern),
        _ => null,
    };

    /// <summary>Returns the value that is compared with null, or null if neither side is null.</summary>
    static IOperation? FindComparedValue(IBinaryOperation comparison)
    {
        if (IsNull(comparison.RightOperand)) return SourceOf(comparison.LeftOperand);
        if (IsNull(comparison.LeftOperand)) return SourceOf(comparison.RightOperand);
        return null;
    }

    static bool IsNull(IOperation operation) => operation.ConstantValue is { HasValue: true, Value: null };

    /// <summary>Returns whether a pattern checks only for null, not for a narrower type.</summary>
    static bool KeepsType(IPatternOperation pattern) => SymbolEqualityComparer.Default.Equals(pattern.InputType, pattern.NarrowedType);

    /// <summary>Returns whether a pattern is like <c>ball is { IsDestroyed: false }</c>, which detects destroyed objects.</summary>
    static bool ChecksIsDestroyed(IRecursivePatternOperation pattern) =>
        pattern.PropertySubpatterns.Any(part => part.Member is IPropertyReferenceOperation { Property.Name: "IsDestroyed" });

    /// <summary>Returns the value that a pattern tests: the operand of "is" or "switch", or a member in a property pattern.</summary>
    static IOperation? FindMatchedValue(IOperation pattern)
    {
        for (var outer = pattern.Parent; outer != null; outer = outer.Parent)
        {
            switch (outer)
            {
                case IPropertySubpatternOperation property: return property.Member;
                case IIsPatternOperation test: return SourceOf(test.Value);
                case ISwitchExpressionOperation choice: return SourceOf(choice.Value);
                case ISwitchOperation choice: return SourceOf(choice.Value);
            }
        }
        return null;
    }

    /// <summary>
    /// Returns the variable, member, call or "as" that yields a value. For <c>(object)ball</c>, this is <c>ball</c>. For <c>ball?.Node</c>,
    /// it is the member <c>Node</c>. The analyzer checks <c>ball</c> separately, because each <c>?.</c> is an operation too.
    /// </summary>
    static IOperation SourceOf(IOperation value) => value switch
    {
        IConversionOperation { IsTryCast: false } conversion => SourceOf(conversion.Operand),
        IConditionalAccessOperation access => SourceOf(access.WhenNotNull),
        _ => value,
    };

    /// <summary>
    /// Returns whether a value may be checked for null, because it comes from a method, from "as" or from <c>Singleton.Instance</c>.
    /// </summary>
    /// <param name="source">A result of <see cref="SourceOf"/>, so the only possible conversion is "as".</param>
    static bool AllowsNullCheck(IOperation source) => source is IInvocationOperation or IConversionOperation
        or IPropertyReferenceOperation { Property: { Name: "Instance", ContainingType.Name: "Singleton" } };

    static bool IsEntity(ITypeSymbol? type, INamedTypeSymbol entity)
    {
        // A type parameter, as in Check<T>(T item) where T : Component, counts if its constraint does.
        if (type is ITypeParameterSymbol parameter) return parameter.ConstraintTypes.Any(constraint => IsEntity(constraint, entity));
        for (; type != null; type = type.BaseType)
        {
            if (SymbolEqualityComparer.Default.Equals(type, entity)) return true;
        }
        return false;
    }
}
