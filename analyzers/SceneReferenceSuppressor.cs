using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Whale.Analyzers;

/// <summary>Suppresses the compiler's warning about component fields that only the scene sets.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class SceneReferenceSuppressor : DiagnosticSuppressor
{
    static readonly SuppressionDescriptor Rule = new("WHALE002", "CS8618", "The engine logs an error if a scene doesn't set this reference.");

    public override ImmutableArray<SuppressionDescriptor> SupportedSuppressions => [Rule];

    public override void ReportSuppressions(SuppressionAnalysisContext context)
    {
        foreach (var warning in context.ReportedDiagnostics)
        {
            if (warning.Location.SourceTree is not { } tree) continue;
            var declaration = tree.GetRoot(context.CancellationToken).FindNode(warning.Location.SourceSpan);
            var symbol = context.GetSemanticModel(tree).GetDeclaredSymbol(declaration, context.CancellationToken);
            if (symbol is IFieldSymbol field && IsSceneReference(field)) context.ReportSuppression(Suppression.Create(Rule, warning));
        }
    }

    /// <summary>Returns whether the field is a public one of a component, and holds a node, a component or a template.</summary>
    static bool IsSceneReference(IFieldSymbol field)
    {
        var isPublic = field.DeclaredAccessibility == Accessibility.Public;
        var isReference = IsOrInherits(field.Type, "Entity") || IsOrInherits(field.Type, "Template");
        return isPublic && isReference && IsOrInherits(field.ContainingType, "Component");
    }

    /// <summary>Returns whether a type is this type of the engine, or inherits from it.</summary>
    static bool IsOrInherits(ITypeSymbol? type, string engineType)
    {
        for (; type != null; type = type.BaseType)
        {
            if (type.Name == engineType && type.ContainingNamespace.ToDisplayString() == "Whale.Engine") return true;
        }
        return false;
    }
}
