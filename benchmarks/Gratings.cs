namespace Whale.Benchmarks;

/// <summary>Measures how much longer a frame takes with moving stripes behind the game.</summary>
static class Gratings
{
    public static Measurement Measure(Window window)
    {
        var plain = BenchmarkScene.Open(_ => { });
        var striped = BenchmarkScene.Open(root =>
        {
            var background = root.AddChild("Back").Add(new Canvas { Order = -100 }).Node;
            var stripes = background.AddChild("Stripes");
            stripes.Add(new Grating { Size = Screen.Size, Motion = GratingMotion.Slide });
            stripes.Add<StripeMover>();
        });
        var times = Timing.Compare(() => window.RunFrame(plain), () => window.RunFrame(striped));
        var plainTime = times[0];
        var stripedTime = times[1];
        return new("Striped background, additional ms per frame", stripedTime - plainTime, Limit: 1);
    }

    sealed class StripeMover : Component
    {
        protected override void OnUpdate() => Node.Get<Grating>()!.MotionTime = (float)Time.Now;
    }
}
