using Whale.Vision.RedBlue;

namespace Whale.Vision.RingAndFish;

/// <summary>The ring that the child drags. Its red half and its blue half keep moving apart and back together.</summary>
public sealed class jhtyCircleController : Component
{
    /// <summary>Speed of each half of the ring, in points per second.</summary>
    public float separateSpeed = 100;

    /// <summary>The ring catches fish up to this distance from its centre.</summary>
    const float circleRadius = 75;

    /// <summary>
    /// Position at which the guide hand holds the ring, relative to the ring's centre. It is below the ring, so that the hand doesn't cover
    /// the ring.
    /// </summary>
    public static readonly Vector2 Grip = new(0, -190);

    /// <summary>Radius of the area in which the child can grab the ring's grip.</summary>
    const float GripRadius = 100;

    public EyePair halves;

    /// <summary>Whether the guide hand is dragging the ring.</summary>
    public bool IsShowing { get; set; }

    /// <summary>Whether the child can also drag the ring by its <see cref="Grip"/>, as the guide hand does.</summary>
    public bool HasGrip { get; set; }

    bool isFollowing;
    Vector2 grip;

    /// <summary>Keeps moving the halves of the ring apart and back together.</summary>
    public void StartAutoMovement(float gatherDistance, float spreadDistance)
    {
        isFollowing = true;
        // At the full distances, the child would see two rings instead of one.
        halves.Visit([gatherDistance / 2, 0, -spreadDistance / 2, 0], () => separateSpeed, Ease.Smooth);
    }

    public void StopAutoMovement()
    {
        isFollowing = false;
        halves.Rest();
        halves.Offset = 0;
    }

    /// <summary>Returns whether the ring is held over a position.</summary>
    public bool Holds(Vector2 position) =>
        isFollowing && (Input.IsPointerDown || IsShowing) && Vector2.Distance(position, Node.LocalPosition2D) < circleRadius;

    protected override void OnUpdate()
    {
        if (!isFollowing || !Input.IsPointerDown) return;
        var finger = Canvas.ScreenToCanvas(Input.PointerPosition);
        if (Input.WasPointerPressed) grip = HasGrip && Vector2.Distance(finger - Node.LocalPosition2D, Grip) < GripRadius ? Grip : default;
        Node.LocalPosition2D = finger - grip;
    }
}
