namespace Whale.Benchmarks;

/// <summary>Measures the overhead of updates, with many objects that each do almost nothing.</summary>
static class Updates
{
    public static Measurement Measure()
    {
        var world = BenchmarkScene.Open(root =>
        {
            for (var i = 0; i < 5000; i++) root.AddChild("Turner").Add<Turner>();
        });
        var times = Timing.Compare(() => world.Step());
        return new("Frame time with 5,000 updates, ms", times[0], Limit: 2);
    }

    sealed class Turner : Component
    {
        protected override void OnUpdate() => Node.LocalAngle += 1;
    }
}
