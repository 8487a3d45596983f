using Whale.Vision.RedBlue;

namespace Whale.Vision.RingAndFish;

/// <summary>The ring, whose red and blue halves part and meet while it follows the finger.</summary>
public sealed class jhtyCircleController : Component
{
    /// <summary>Points a second of each half.</summary>
    public float separateSpeed = 100;

    /// <summary>How far from its middle it catches.</summary>
    const float circleRadius = 75;

    public Pair halves;

    /// <summary>Whether a hand has it, to show what to do.</summary>
    public bool IsShowing { get; set; }

    bool isFollowing;

    /// <summary>The halves part by half of what was measured, one way and the other.</summary>
    public void StartAutoMovement(float gatherDistance, float spreadDistance)
    {
        isFollowing = true;
        halves.Visit([gatherDistance / 2, 0, -spreadDistance / 2, 0], () => separateSpeed, Ease.Smooth);
    }

    public void StopAutoMovement()
    {
        isFollowing = false;
        halves.Rest();
        halves.Distance = 0;
    }

    /// <summary>Whether the finger holds the ring over a place of the sea.</summary>
    public bool Holds(Vector2 place) =>
        isFollowing && (Input.IsPointerDown || IsShowing) && Vector2.Distance(place, Node.LocalPosition2D) < circleRadius;

    protected override void OnUpdate()
    {
        if (isFollowing && Input.IsPointerDown) Node.LocalPosition2D = Canvas.FromScreen(Input.Pointer);
    }
}
