namespace Whale.Frame;

/// <summary>The child's pet whale, which grows with the training. It breathes and blinks, and jumps when it is tapped.</summary>
public sealed class Pet : Component
{
    /// <summary>Point on which the pet stands, as a fraction of its size. It stays in place while the pet breathes.</summary>
    static readonly Vector2 GroundPoint = new(0.5f, 0.12f);

    /// <summary>Seconds for which <see cref="ShowGrowthFrom"/> shows the earlier picture before it fades.</summary>
    const float SecondsBeforeGrowth = 0.6f;

    /// <summary>Seconds in which the earlier picture fades out. The current one fades in as fast.</summary>
    const float FadeSeconds = 0.3f;

    readonly List<(Node Node, Action<Node, float> Move)> movingLayers = [];
    Node? body;

    /// <summary>The whale's level, from the egg (1) to the golden whale (10).</summary>
    public int Level
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Build();
        }
    }

    public Signal Tapped { get; } = new();

    public static Pet Make(int level, float size)
    {
        var pet = Layer().Named("Pet").Add(new Pet());
        var box = pet.Node.Get<Box>()!;
        box.Anchor = new(0.5f);
        box.Size = new(size);
        pet.Level = level;
        return pet;
    }

    void Build()
    {
        if (body) body.Destroy();
        movingLayers.Clear();
        body = Layer().Named("Body");
        AttachAtJoint(body, GroundPoint, Node);
        body.SendToBack(); // The pet may already have texts, which must stay in front of the new picture.
        foreach (var part in PetLook.Of(Level))
        {
            var picture = Picture(part.Art, Node.Get<Box>()!.Size.Y);
            // In the drawing, y points down.
            var joint = new Vector2(part.Joint.X / PetLayer.PictureSize, 1 - part.Joint.Y / PetLayer.PictureSize);
            AttachAtJoint(picture.Node, joint, body);
            if (part.Move is { } move) movingLayers.Add((picture.Node, move));
        }
    }

    /// <summary>Attaches a node to its new parent at a joint, around which the node can rotate.</summary>
    /// <param name="joint">Position of the joint in both nodes, from (0, 0) at the bottom left to (1, 1) at the top right.</param>
    static void AttachAtJoint(Node node, Vector2 joint, Node parent)
    {
        node.SetParent(parent, keepPosition: false);
        var box = node.Get<Box>()!;
        box.Anchor = joint;
        box.Pivot = joint;
        box.Size = parent.Get<Box>()!.Size;
        box.Offset = default;
    }

    /// <summary>Shows the picture of an earlier level, and then fades to the current one, so that the child sees how the pet grows.</summary>
    public void ShowGrowthFrom(int earlierLevel)
    {
        var currentLevel = Level;
        Level = earlierLevel;
        this.Animate(from: 1, to: 0, FadeSeconds, SetOpacity).Delay(SecondsBeforeGrowth).Then(() =>
        {
            Level = currentLevel;
            SetOpacity(0); // The new picture is opaque at first.
            this.Animate(from: 0, to: 1, FadeSeconds, SetOpacity);
        });

        void SetOpacity(float alpha) => body!.GetOrAdd<FadeGroup>().Alpha = alpha;
    }

    protected override void OnUpdate()
    {
        var time = Time.RealAnimationNow;
        var breath = MathF.Sin(time * 2.2f);
        if (body) body.LocalScale = new(1 + 0.008f * breath, 1 - 0.014f * breath, 1);
        foreach (var (node, move) in movingLayers) move(node, time);
    }

    protected override void OnPointerClick()
    {
        if (!body) return;
        Sound.Play(Sounds.Splash);
        body.StopTweens();
        body.Get<Box>()!.Offset = default;
        body.MoveBy(new(0, Node.Get<Box>()!.Size.Y * 0.08f), 0.18f).PingPong();
        Tapped.Raise();
    }
}
