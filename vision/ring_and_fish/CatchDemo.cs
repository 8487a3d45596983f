using Whale.Vision.RedBlue;

namespace Whale.Vision.RingAndFish;

/// <summary>The hand drags the ring to a fish, which is caught at once.</summary>
sealed class CatchDemo(RedBluePair ring, Art fishPicture) : Demo
{
    /// <summary>The ring reaches the fish after this fraction of the drag's duration.</summary>
    const float ArrivalFraction = 0.8f;

    /// <summary>Position of the ring before the drag.</summary>
    static readonly Vector2 RingStart = new(-190, 50);

    /// <summary>Position of the fish.</summary>
    static readonly Vector2 FishPosition = new(150, 50);

    /// <summary>Position of the guide hand relative to the centre of the ring.</summary>
    static readonly Vector2 GripOffset = new(0, -85);

    /// <summary>Bubbles that rise when the fish in the demo is caught.</summary>
    readonly Burst bubbles = new() { Look = BurstLook.Bubbles, Size = new(400) };

    Node fish = null!;

    public override bool ReappearsDuringRound => false;

    protected override float PressSeconds => 1.8f;

    protected override void OnCreate()
    {
        base.OnCreate();
        var scene = ring.Node.Parent!;
        fish = scene.AddChild("Fish").At(FishPosition.X, FishPosition.Y);
        RedBluePair.Add(fishPicture, height: 85, fish);
        scene.AddChild("Bubbles").At(FishPosition.X, FishPosition.Y).Add(bubbles);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        bubbles.Stop();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var dragProgress = MathF.Min(1, PressProgress / ArrivalFraction);
        ring.Node.LocalPosition2D = Vector2.Lerp(RingStart, FishPosition, Ease.Smooth(dragProgress));
        // As in the game, the red and the blue copy of the ring move apart and back together.
        ring.Offset = 20 * MathF.Sin(LoopProgress * MathF.Tau);

        var isCaught = PressProgress > ArrivalFraction;
        var wasSwimming = fish.IsActive;
        if (isCaught && wasSwimming) bubbles.Play();
        fish.IsActive = !isCaught;
    }

    protected override void Draw(Painter painter) => DrawHand(painter, ring.Node.LocalPosition2D + GripOffset);
}
