using Whale.Vision.RedBlue;

namespace Whale.Vision.RingAndFish;

/// <summary>The ring that the child drags. Its red copy and its blue copy keep moving apart and back together.</summary>
public sealed class jhtyCircleController : Component
{
    /// <summary>
    /// Position at which the guide hand holds the ring, relative to the ring's centre. It is below the ring, so that the hand doesn't cover
    /// the ring.
    /// </summary>
    public static readonly Vector2 GripOffset = new(0, -190);

    /// <summary>Radius of the area in which the child can grab the ring's grip.</summary>
    const float GripRadius = 100;

    /// <summary>The ring catches fish up to this distance from its centre, in points. The visible ring is larger.</summary>
    public float circleRadius = 75;

    /// <summary>Speed of each copy of the ring in points per second, if <see cref="autoMoveSpeed"/> is 1.</summary>
    public float separateSpeed = 100;

    /// <summary>Factor by which the copies of the ring move faster than <see cref="separateSpeed"/>.</summary>
    public float autoMoveSpeed = 2;

    public RedBluePair copies;

    /// <summary>Whether the guide hand has moved the ring, and the child hasn't touched the screen since then.</summary>
    public bool WasMovedByGuideHand { get; set; }

    /// <summary>Whether the ring follows the finger and can catch fish.</summary>
    bool isFollowing;

    /// <summary>Offset from the centre of the ring to the finger that drags the ring.</summary>
    Vector2 fingerOffset;

    /// <summary>Lets the ring follow the finger, and keeps moving its copies apart and back together.</summary>
    /// <param name="gatherDistance">
    /// Distance of each picture from the middle, in points, at which the child saw double in the convergence test. The copies move half as
    /// far.
    /// </param>
    /// <param name="spreadDistance">
    /// The same for the divergence test.
    /// </param>
    public void StartAutoMovement(float gatherDistance, float spreadDistance)
    {
        isFollowing = true;
        // Offsets are positive for converging eyes, and negative for diverging eyes.
        copies.MoveBetween([gatherDistance / 2, 0, -spreadDistance / 2, 0], () => separateSpeed * autoMoveSpeed, Ease.Smooth);
    }

    public void StopAutoMovement()
    {
        isFollowing = false;
        copies.StopMoving();
        copies.Offset = 0;
    }

    protected override void OnUpdate()
    {
        if (!isFollowing || !World.Pointer.IsHeldInWorld) return;
        var finger = Canvas.ScreenToCanvas(Input.PointerPosition);
        if (Input.WasPointerPressed) fingerOffset = IsOnGrip(finger) ? GripOffset : default;
        WasMovedByGuideHand = false;
        Node.LocalPosition2D = finger - fingerOffset;
    }

    /// <summary>
    /// Returns whether the child copies the guide hand and holds the ring by its grip. A child who touches a fish there wants to catch it.
    /// </summary>
    bool IsOnGrip(Vector2 finger)
    {
        var isNearGrip = Vector2.Distance(finger - Node.LocalPosition2D, GripOffset) < GripRadius;
        return WasMovedByGuideHand && isNearGrip && !IsOnFish(finger);
    }

    bool IsOnFish(Vector2 finger) =>
        World.FindAll<jhtyFish>().Exists(fish => Vector2.Distance(finger, fish.Node.LocalPosition2D) < circleRadius);

    public bool Surrounds(Vector2 position) => isFollowing && Vector2.Distance(position, Node.LocalPosition2D) < circleRadius;
}
