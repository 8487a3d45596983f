namespace Whale.Benchmarks;

/// <summary>A scene for one measurement.</summary>
sealed class BenchmarkScene(Action<Node> build) : Scene
{
    public static World Open(Action<Node> build)
    {
        var world = new World([new("Bench", "Bench", () => new BenchmarkScene(build))]);
        world.Load("Bench");
        return world;
    }

    protected override void Build() => build(Root);
}
