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
            if (start.Compilation.GetTypeByMetadataName("Whale.Engine.Entity") is not { } entity) return;
            start.RegisterOperationAction(
                found => Check(found, entity),
                OperationKind.Binary, OperationKind.ConditionalAccess, OperationKind.Coalesce, OperationKind.CoalesceAssignment,
                OperationKind.ConstantPattern, OperationKind.RecursivePattern, OperationKind.DeclarationPattern);
        });
    }

    static void Check(OperationAnalysisContext context, INamedTypeSymbol entity)
    {
        if (Tested(context.Operation) is not { } operation || IsLookUp(operation) || !IsEntity(operation.Type, entity)) return;
        context.ReportDiagnostic(Diagnostic.Create(Rule, context.Operation.Syntax.GetLocation(), operation.Syntax));
    }

    /// <summary>If the operation is a null check, such as <c>x == null</c>, returns the value that is checked.</summary>
    static IOperation? Tested(IOperation operation) => operation switch
    {
        IBinaryOperation { OperatorKind: BinaryOperatorKind.Equals or BinaryOperatorKind.NotEquals } test =>
            IsNull(test.RightOperand) ? Source(test.LeftOperand) : IsNull(test.LeftOperand) ? Source(test.RightOperand) : null,
        IConditionalAccessOperation access => Source(access.Operation),
        ICoalesceOperation coalesce => Source(coalesce.Value),
        ICoalesceAssignmentOperation assignment => Source(assignment.Target),
        IConstantPatternOperation pattern when IsNull(pattern.Value) => Matched(pattern),
        IRecursivePatternOperation pattern when KeepsType(pattern) && !AsksForDestroyed(pattern) => Matched(pattern),
        IDeclarationPatternOperation pattern when KeepsType(pattern) => Matched(pattern),
        _ => null,
    };

    static bool IsNull(IOperation operation) => operation.ConstantValue is { HasValue: true, Value: null };

    /// <summary>Returns whether a pattern checks only for null, not for a narrower type.</summary>
    static bool KeepsType(IPatternOperation pattern) => SymbolEqualityComparer.Default.Equals(pattern.InputType, pattern.NarrowedType);

    static bool AsksForDestroyed(IRecursivePatternOperation pattern) =>
        pattern.PropertySubpatterns.Any(part => part.Member is IPropertyReferenceOperation { Property.Name: "IsDestroyed" });

    /// <summary>Returns the value that a pattern tests: the operand of "is" or "switch", or a member in a property pattern.</summary>
    static IOperation? Matched(IOperation pattern)
    {
        for (var outer = pattern.Parent; outer != null; outer = outer.Parent)
        {
            switch (outer)
            {
                case IPropertySubpatternOperation part: return part.Member;
                case IIsPatternOperation test: return Source(test.Value);
                case ISwitchExpressionOperation choice: return Source(choice.Value);
                case ISwitchOperation choice: return Source(choice.Value);
            }
        }
        return null;
    }

    /// <summary>Returns a value without its type conversions. Keeps "as", because its result may be checked for null.</summary>
    static IOperation Source(IOperation value) => value switch
    {
        IConversionOperation { IsTryCast: false } conversion => Source(conversion.Operand),
        IConditionalAccessOperation access => Source(access.WhenNotNull),
        _ => value,
    };

    /// <summary>
    /// Returns whether the value comes from a method, from "as" or from <c>Singleton.Instance</c>. The analyzer allows null checks on
    /// such values.
    /// </summary>
    static bool IsLookUp(IOperation operation) => operation is IInvocationOperation or IConversionOperation
        or IPropertyReferenceOperation { Property: { Name: "Instance", ContainingType.Name: "Singleton" } };

    static bool IsEntity(ITypeSymbol? type, INamedTypeSymbol entity)
    {
        if (type is ITypeParameterSymbol parameter) return parameter.ConstraintTypes.Any(constraint => IsEntity(constraint, entity));
        for (; type != null; type = type.BaseType)
            if (SymbolEqualityComparer.Default.Equals(type, entity)) return true;
        return false;
    }
}
