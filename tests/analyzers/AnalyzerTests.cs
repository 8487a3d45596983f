using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;
using Whale.Analyzers;

namespace Whale.Tests.Analyzers;

/// <summary>Code that our own analyzers reject, although it is valid C#.</summary>
public class AnalyzerTests
{
    /// <summary>
    /// Contains null tests on nodes (<c>WHALE001</c>), coroutines that never run (<c>WHALE003</c>) and async void methods
    /// (<c>WHALE004</c>). Lines without an expected error are allowed.
    /// </summary>
    const string Sample = """
        using System.Collections.Generic;
        using System.Threading.Tasks;
        using Whale.Engine;
        class Only : Singleton<Only> { }
        class Sample<T>(Node field, Component component, Node[] array, List<Node> list, string? text) where T : Component
        {
            Node Property => field;
            Node? Find() => field;
            void Test(Node parameter, T typed)
            {
                // A destroyed node isn't null, so a null test on a variable or a property overlooks it.
                _ = field == null;                                      // expected error: WHALE001
                _ = null != parameter;                                  // expected error: WHALE001
                _ = typed == null;                                      // expected error: WHALE001
                _ = (object?)field == null;                             // expected error: WHALE001
                _ = Property is null;                                   // expected error: WHALE001
                _ = array[0] is not null;                               // expected error: WHALE001
                _ = list[0] is { };                                     // expected error: WHALE001
                _ = parameter switch { null => 1, _ => 2 };             // expected error: WHALE001
                _ = field?.Name;                                        // expected error: WHALE001
                _ = field ?? parameter;                                 // expected error: WHALE001
                field ??= parameter;                                    // expected error: WHALE001

                // These patterns test for null too.
                _ = field is Node same;                                 // expected error: WHALE001
                _ = field is { IsActive: true };                        // expected error: WHALE001

                // These tests detect a destroyed node.
                if (field && !parameter) field.Hide();
                _ = field is { IsDestroyed: true };

                // The result of a method may be tested for null, because methods never return destroyed nodes.
                _ = Find() == null;
                _ = Find() is { } found && found.IsActive;
                _ = Find()?.Name ?? "nobody";
                _ = field.Get<Camera>()?.ToString();
                _ = (Find() ?? parameter).FindChild("a")?.Name;
                // The same goes for the instance of a singleton.
                _ = Only.Instance?.Node;
                // But the Parent of the result is a property again.
                _ = Find() is { Parent: null };                         // expected error: WHALE001
                _ = Find()?.Parent?.Name;                               // expected error: WHALE001

                // These lines test for a narrower type.
                _ = component is Camera camera && camera.IsPerspective;
                _ = component as Camera ?? Find()?.Get<Camera>();

                // These lines compare two nodes, or test a string.
                _ = field == parameter;
                _ = text == null || text?.Length is null;

                Steps();                                                // expected error: WHALE003
                var steps = Steps();
                System.Action started = async () => await Done();       // expected error: WHALE004
                System.Func<Task> watched = async () => await Done();
                async void Local() => await Done();                     // expected error: WHALE004
            }
            async void Start() => await Done();                         // expected error: WHALE004
            async Task Done() => await Task.Yield();
            IEnumerator<Wait> Steps() { yield return Wait.NextFrame; }
        }
        """;

    [Fact]
    public async Task Null_tests_on_nodes_unused_coroutines_and_async_void_methods_are_refused()
    {
        var expectedErrors = new List<(int LineIndex, string Id)>();
        foreach (var (lineIndex, line) in Sample.Split('\n').Index())
        {
            if (line.Split("// expected error: ") is [_, var id]) expectedErrors.Add((lineIndex, id));
        }

        var diagnostics = await FindErrors(Sample);
        var errors = diagnostics.Select(error => (LineIndex: LineIndexOf(error), error.Id));
        Assert.Equal(expectedErrors, errors.OrderBy(error => error.LineIndex));

        static int LineIndexOf(Diagnostic error) => error.Location.GetLineSpan().StartLinePosition.Line;
    }

    /// <summary>Returns the errors that the compiler and the analyzers report.</summary>
    static async Task<IEnumerable<Diagnostic>> FindErrors(string source)
    {
        // The sample uses the same assemblies as this test, such as the engine.
        var assemblyPaths = (string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!;
        var references = assemblyPaths.Split(Path.PathSeparator).Select(path => MetadataReference.CreateFromFile(path));

        var options = new CSharpCompilationOptions(
            OutputKind.DynamicallyLinkedLibrary, nullableContextOptions: NullableContextOptions.Enable);
        var compilation = CSharpCompilation.Create("Sample", [CSharpSyntaxTree.ParseText(source)], references, options);
        var analysis = compilation.WithAnalyzers([new NullTestAnalyzer(), new CoroutineAnalyzer(), new AsyncVoidAnalyzer()]);
        var diagnostics = await analysis.GetAllDiagnosticsAsync();
        return diagnostics.Where(found => found.Severity == DiagnosticSeverity.Error);
    }
}
