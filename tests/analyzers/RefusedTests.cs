using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;
using Whale.Analyzers;

namespace Whale.Tests.Analyzers;

/// <summary>Code that our own analyzers reject, although it is valid C#.</summary>
public class RefusedTests
{
    /// <summary>
    /// Contains null tests (<c>WHALE001</c>), coroutines that never run (<c>WHALE003</c>) and async void methods (<c>WHALE004</c>).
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
                _ = field == null;                                      // WHALE001
                _ = null != parameter;                                  // WHALE001
                _ = typed == null;                                      // WHALE001
                _ = (object?)field == null;                             // WHALE001
                _ = Property is null;                                   // WHALE001
                _ = array[0] is not null;                               // WHALE001
                _ = list[0] is { };                                     // WHALE001
                _ = field is { IsActive: true };                        // WHALE001
                _ = field is Node same;                                 // WHALE001
                _ = Find() is { Parent: null };                         // WHALE001
                _ = parameter switch { null => 1, _ => 2 };             // WHALE001
                _ = field?.Name;                                        // WHALE001
                _ = Find()?.Parent?.Name;                               // WHALE001
                _ = field ?? parameter;                                 // WHALE001
                field ??= parameter;                                    // WHALE001
                if (field && !parameter) field.Hide();
                _ = field == parameter;
                _ = field is { IsDestroyed: true };
                _ = Find() == null || Find() is { } found && found;
                _ = Find()?.Name ?? field.Get<Camera>()?.ToString();
                _ = (Find() ?? parameter).Child("a")?.Name;
                _ = Only.Instance?.Node;
                _ = component is Camera camera && camera.IsOrthographic;
                _ = component as Camera ?? Find()?.Get<Camera>();
                _ = text == null || text?.Length is null;
                Steps();                                                // WHALE003
                var steps = Steps();
                System.Action started = async () => await Done();       // WHALE004
                System.Func<Task> watched = async () => await Done();
                async void Local() => await Done();                     // WHALE004
            }
            async void Start() => await Done();                         // WHALE004
            async Task Done() => await Task.Yield();
            IEnumerator<Wait> Steps() { yield return Wait.NextFrame; }
        }
        """;

    [Fact]
    public async Task Null_tests_on_nodes_unused_coroutines_and_async_void_methods_are_refused()
    {
        var refused = Sample.Split('\n').Select((line, number) => (line.Split("// WHALE").Skip(1).FirstOrDefault(), number)).Where(line => line.Item1 != null);
        var errors = (await Errors(Sample)).Select(error => (error.Id, error.Location.GetLineSpan().StartLinePosition.Line));
        Assert.Equal(refused.Select(line => ("WHALE" + line.Item1, line.number)), errors.OrderBy(error => error.Line));
    }

    /// <summary>Returns the errors of the compiler and of the analyzers.</summary>
    static async Task<IEnumerable<Diagnostic>> Errors(string source)
    {
        var assemblies = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator);
        var options = new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary, nullableContextOptions: NullableContextOptions.Enable);
        var compilation = CSharpCompilation
            .Create("Sample", [CSharpSyntaxTree.ParseText(source)], assemblies.Select(path => MetadataReference.CreateFromFile(path)), options)
            .WithAnalyzers([new NullTestAnalyzer(), new CoroutineAnalyzer(), new AsyncVoidAnalyzer()]);
        return (await compilation.GetAllDiagnosticsAsync()).Where(found => found.Severity == DiagnosticSeverity.Error);
    }
}
