using Whale.Vision.RedBlue;

namespace Whale.Vision.RingAndFish;

/// <summary>The hand drags the ring to a fish and holds it there until the circle is full and the fish is caught.</summary>
sealed class CatchDemo(EyePair ring, Art kind) : Demo
{
    /// <summary>The ring reaches the fish after this fraction of the drag's duration.</summary>
    const float Arrived = 0.4f;

    /// <summary>The fish is caught after this fraction of the drag's duration.</summary>
    const float Caught = 0.9f;

    static readonly Vector2 Start = new(-190, 50), Position = new(150, 50);

    /// <summary>Position of the guide hand relative to the centre of the ring.</summary>
    static readonly Vector2 Grip = new(0, -85);

    readonly Ring circle = new() { Size = new(250) };

    /// <summary>Bubbles that rise when the fish in the demo is caught.</summary>
    readonly Burst bubbles = new() { Look = BurstLook.Bubbles, Size = new(400) };

    Node fish = null!;

    public override bool AppearsWhenIdle => false;

    protected override float PressSeconds => 1.8f;

    protected override void OnCreate()
    {
        base.OnCreate();
        fish = ring.Node.Parent!.AddChild("Fish").At(Position.X, Position.Y).With(circle);
        EyePair.Of(kind, 85, fish);
        ring.Node.Parent.AddChild("Bubbles").At(Position.X, Position.Y).Add(bubbles);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        bubbles.Stop();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        ring.Node.LocalPosition2D = Vector2.Lerp(Start, Position, Ease.Smooth(MathF.Min(1, PressProgress / Arrived)));
        ring.Offset = 20 * MathF.Sin(LoopProgress * MathF.Tau);
        circle.EndFraction = Math.Clamp((PressProgress - Arrived) / (Caught - Arrived), 0, 1);
        if (fish.IsActive && PressProgress > Caught) bubbles.Play();
        fish.IsActive = PressProgress <= Caught;
    }

    protected override void Draw(Painter painter) => DrawHand(painter, ring.Node.LocalPosition2D + Grip);
}
