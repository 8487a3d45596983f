using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;
using Whale.Analyzers;

namespace Whale.Tests.Analyzers;

/// <summary>Which null tests the compiler refuses.</summary>
public class NullTestTests
{
    const string Sample = """
        using System.Collections.Generic;
        using Whale.Engine;
        class Only : Single<Only> { }
        class Sample<T>(Node field, Component component, Node[] array, List<Node> list, string? text) where T : Component
        {
            Node Property => field;
            Node? Find() => field;
            void Test(Node parameter, T typed)
            {
                _ = field == null;                                      // refused
                _ = null != parameter;                                  // refused
                _ = typed == null;                                      // refused
                _ = (object?)field == null;                             // refused
                _ = Property is null;                                   // refused
                _ = array[0] is not null;                               // refused
                _ = list[0] is { };                                     // refused
                _ = field is { IsActive: true };                        // refused
                _ = field is Node same;                                 // refused
                _ = Find() is { Parent: null };                         // refused
                _ = parameter switch { null => 1, _ => 2 };             // refused
                _ = field?.Name;                                        // refused
                _ = Find()?.Parent?.Name;                               // refused
                _ = field ?? parameter;                                 // refused
                field ??= parameter;                                    // refused
                if (field && !parameter) field.Hide();
                _ = field == parameter;
                _ = field is { IsDestroyed: true };
                _ = Find() == null || Find() is { } found && found;
                _ = Find()?.Name ?? field.Get<Camera>()?.ToString();
                _ = (Find() ?? parameter).Child("a")?.Name;
                _ = Only.Instance?.Node;
                _ = component is Camera camera && camera.IsFlat;
                _ = component as Camera ?? Find()?.Get<Camera>();
                _ = text == null || text?.Length is null;
            }
        }
        """;

    [Fact]
    public async Task What_is_kept_may_not_be_tested_for_null_and_what_a_look_up_returns_may()
    {
        var lines = Sample.Split('\n');
        var refused = Enumerable.Range(0, lines.Length).Where(line => lines[line].EndsWith("// refused"));
        var errors = (await Errors(Sample)).Select(error => (error.Id, error.Location.GetLineSpan().StartLinePosition.Line));
        Assert.Equal(refused.Select(line => ("WHALE001", line)), errors.Order());
    }

    /// <summary>The errors of the compiler and of the analyzer.</summary>
    static async Task<IEnumerable<Diagnostic>> Errors(string source)
    {
        var assemblies = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator);
        var options = new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary, nullableContextOptions: NullableContextOptions.Enable);
        var compilation = CSharpCompilation
            .Create("Sample", [CSharpSyntaxTree.ParseText(source)], assemblies.Select(path => MetadataReference.CreateFromFile(path)), options)
            .WithAnalyzers([new NullTestAnalyzer()]);
        return (await compilation.GetAllDiagnosticsAsync()).Where(found => found.Severity == DiagnosticSeverity.Error);
    }
}
