namespace Whale.Dichoptic.Tadpole;

/// <summary>A frog on a leaf that moves up and down with the water.</summary>
public sealed class XxFrogController : Component
{
    /// <summary>Maximum distance by which the frog bobs up and down.</summary>
    public float floatAmplitude = 0.3f;

    /// <summary>Angular frequency at which the frog bobs, in radians per second.</summary>
    public float floatSpeed = 2;

    /// <summary>Colour that tints the mother as a hint.</summary>
    public Color correctFrogColor = new(0.5f, 1, 0.5f);

    /// <summary>Whether the mother has another colour than the other frogs, as a hint.</summary>
    public bool useVisualHint;

    /// <summary>Vertical position around which the frog bobs.</summary>
    float initialY;

    /// <summary>Random angle in radians by which the frog is ahead of a common rhythm, so that the frogs don't bob in step.</summary>
    float phaseOffset;

    public bool isMother { get; private set; }

    public void SitDown(Art look, bool isMother)
    {
        this.isMother = isMother;
        initialY = Node.Position2D.Y;
        phaseOffset = Random.Range(0, MathF.Tau);
        var picture = Node.FindChild("Look")!.Get<Picture>()!;
        picture.Art = look;
        if (useVisualHint && isMother) picture.Tint = correctFrogColor;
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.4f).Ease(Ease.OutBack).Delay(Random.Range(0, 0.2f));
    }

    protected override void OnUpdate()
    {
        var phase = Time.AnimationNow * floatSpeed + phaseOffset;
        var y = initialY + floatAmplitude * MathF.Sin(phase);
        Node.Position2D = Node.Position2D with { Y = y };
    }

    /// <summary>Shows a child who touches a frog that they have to drag the tadpole.</summary>
    protected override void OnPointerPress() => World.Find<XxTadpoleController>()!.AskForDrag();

    public void JumpForJoy()
    {
        Sound.Play(Sounds.Frog);
        Node.FindChild("Look")!.MoveBy(new(0, 0.7f), 0.2f).PingPong().Repeat(3);
    }
}
