using Whale.Vision.RedBlue;

namespace Whale.Vision.RingAndFish;

/// <summary>The ring, whose red and blue halves part and meet while it follows the finger.</summary>
public sealed class jhtyCircleController : Component
{
    /// <summary>Points a second of each half.</summary>
    public float separateSpeed = 100;

    /// <summary>How far from its middle it catches.</summary>
    const float circleRadius = 75;

    /// <summary>From its middle to where a hand takes it: nothing for both eyes may lie where the halves pass.</summary>
    public static readonly Vector2 Grip = new(0, -190);

    /// <summary>So near the grip a finger takes it there.</summary>
    const float GripRadius = 100;

    public EyePair halves;

    /// <summary>Whether a hand has it, to show what to do.</summary>
    public bool IsShowing { get; set; }

    /// <summary>Whether the child has seen a hand take it, and may do so in the same place.</summary>
    public bool HasGrip { get; set; }

    bool isFollowing;
    Vector2 grip;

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
    public bool Holds(Vector2 position) =>
        isFollowing && (Input.IsPointerDown || IsShowing) && Vector2.Distance(position, Node.LocalPosition2D) < circleRadius;

    protected override void OnUpdate()
    {
        if (!isFollowing || !Input.IsPointerDown) return;
        var finger = Canvas.FromScreen(Input.Pointer);
        if (Input.WasPointerPressed) grip = HasGrip && Vector2.Distance(finger - Node.LocalPosition2D, Grip) < GripRadius ? Grip : default;
        Node.LocalPosition2D = finger - grip;
    }
}
