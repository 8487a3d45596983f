using Whale.Vision.RedBlue;

namespace Whale.Vision.RingAndFish;

/// <summary>The ring, which follows the finger while its red and blue halves move apart and together.</summary>
public sealed class jhtyCircleController : Component
{
    /// <summary>Speed of each half in points per second.</summary>
    public float separateSpeed = 100;

    /// <summary>Distance from the middle of the ring within which it catches fish.</summary>
    const float circleRadius = 75;

    /// <summary>
    /// Offset from the middle of the ring at which the guiding hand holds it. Both eyes see the hand, so it must not cover the halves.
    /// </summary>
    public static readonly Vector2 Grip = new(0, -190);

    /// <summary>A press within this distance of <see cref="Grip"/> holds the ring there, rather than in the middle.</summary>
    const float GripRadius = 100;

    public EyePair halves;

    /// <summary>Whether the guiding hand is moving the ring.</summary>
    public bool IsShowing { get; set; }

    /// <summary>Whether the child may also hold the ring at <see cref="Grip"/>, after seeing the guiding hand do so.</summary>
    public bool HasGrip { get; set; }

    bool isFollowing;
    Vector2 grip;

    /// <summary>
    /// Starts to follow the finger. The halves move apart by half of the measured distances, first so that the eyes converge, then so that
    /// they diverge.
    /// </summary>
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

    /// <summary>Returns whether the ring is held over a position.</summary>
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
