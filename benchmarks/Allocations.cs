namespace Whale.Benchmarks;

/// <summary>Measures the memory that the engine allocates per frame while objects move, touch, wait and are drawn.</summary>
static class Allocations
{
    const int SampleCount = 60;
    const int FramesPerSample = 20;

    public static Measurement Measure(Window window)
    {
        var world = BenchmarkScene.Open(Build);
        var bytesOfSamples = new double[SampleCount];
        for (var sample = 0; sample < SampleCount; sample++)
        {
            var bytesBefore = GC.GetAllocatedBytesForCurrentThread();
            for (var frame = 0; frame < FramesPerSample; frame++) window.RunFrame(world);
            bytesOfSamples[sample] = GC.GetAllocatedBytesForCurrentThread() - bytesBefore;
        }
        return new("Managed memory allocated per frame, bytes", Median.Of(bytesOfSamples) / FramesPerSample, Limit: 0);
    }

    static void Build(Node root)
    {
        for (var i = 0; i < 20; i++)
        {
            var ball = AddBall(root, new(i * 0.8f - 8, i % 5 - 2));
            ball.Add(new Swing { Period = 20 + i });
            ball.Add<Trail>();
        }
        root.AddChild("Bubbles").Add(new Burst { Look = BurstLook.Bubbles, IsEndless = true });
        var canvas = root.AddChild("Canvas").Add<Canvas>().Node;
        canvas.AddChild("Button").Add<Button>().Node.Add(new Label { Text = "Whale" });
    }

    static Node AddBall(Node root, Vector2 position)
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
        /// <summary>Number of frames after which the ball turns back.</summary>
        public int Period { get; init; }

        protected override void OnStart()
        {
            Run(Steps());
            Every(0.1f, Rotate);
        }

        /// <summary>Does nothing. Without this override, the engine wouldn't report contacts, which are part of the measurement.</summary>
        protected override void OnContactStart(Contact contact) { }

        void Rotate() => Node.LocalAngle += 5;

        IEnumerator<Wait> Steps()
        {
            while (true)
            {
                var isMovingRight = Time.Frame / Period % 2 == 0;
                Node.Position2D += new Vector2(isMovingRight ? 0.1f : -0.1f, 0);
                yield return Wait.NextFrame;
            }
        }
    }
}
