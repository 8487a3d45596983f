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
        foreach (var found in context.ReportedDiagnostics)
        {
            if (found.Location.SourceTree is not { } tree) continue;
            var declared = tree.GetRoot(context.CancellationToken).FindNode(found.Location.SourceSpan);
            if (context.GetSemanticModel(tree).GetDeclaredSymbol(declared, context.CancellationToken) is IFieldSymbol field && IsSceneReference(field))
                context.ReportSuppression(Suppression.Create(Rule, found));
        }
    }

    static bool IsSceneReference(IFieldSymbol field) =>
        field.DeclaredAccessibility == Accessibility.Public && Is(field.ContainingType, "Component") && (Is(field.Type, "Entity") || Is(field.Type, "Template"));

    static bool Is(ITypeSymbol? type, string engineType)
    {
        for (; type != null; type = type.BaseType)
            if (type.Name == engineType && type.ContainingNamespace.ToDisplayString() == "Whale.Engine") return true;
        return false;
    }
}
