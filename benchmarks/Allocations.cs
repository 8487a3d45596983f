namespace Whale.Benchmarks;

/// <summary>Measures the memory that the engine allocates per frame while objects move, touch, wait and are drawn.</summary>
static class Allocations
{
    const int Spans = 60;
    const int FramesInSpan = 20;

    public static Measurement InAFrame(Window window)
    {
        var world = BenchmarkScene.Open(Build);
        var spans = new double[Spans];
        for (var span = 0; span < Spans; span++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var frame = 0; frame < FramesInSpan; frame++) window.RunFrame(world);
            spans[span] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        return new("Managed memory allocated per frame, bytes", Median.Of(spans) / FramesInSpan, 0);
    }

    static void Build(Node root)
    {
        for (var i = 0; i < 20; i++) Ball(root, new(i * 0.8f - 8, i % 5 - 2)).Add(new Swing { Period = 20 + i }).Node.Add<Trail>();
        root.AddChild("Bubbles").Add(new Burst { Look = BurstLook.Bubbles, IsEndless = true });
        root.AddChild("Canvas").Add<Canvas>().Node.AddChild("Button").Add<Button>().Node.Add(new Label { Text = "Whale" });
    }

    static Node Ball(Node root, Vector2 position)
    {
        var node = root.AddChild("Ball");
        node.Position2D = position;
        node.Add(new Picture { Art = Art.Emoji("soccer-ball") });
        node.Add(new CircleCollider { IsTrigger = true });
        node.Add(new Body2D { Type = BodyType.Kinematic });
        return node;
    }

    /// <summary>Moves a ball back and forth, so that it touches the balls beside it.</summary>
    sealed class Swing : Component
    {
        public int Period { get; init; }
        public int Touches { get; private set; }

        protected override void OnStart()
        {
            Run(Steps());
            Every(0.1f, Turn);
        }

        protected override void OnContactStart(Contact contact) => Touches++;

        void Turn() => Node.LocalAngle += 5;

        IEnumerator<Wait> Steps()
        {
            while (true)
            {
                Node.Position2D += new Vector2(Time.Frame / Period % 2 == 0 ? 0.1f : -0.1f, 0);
                yield return Wait.NextFrame;
            }
        }
    }
}
