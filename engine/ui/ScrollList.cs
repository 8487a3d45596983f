namespace Whale.Engine;

/// <summary>A scrollable area. The player can drag or fling its content, or scroll with the mouse wheel.</summary>
public sealed class ScrollList : Component
{
    /// <summary>Exponential rate per second at which gliding content slows down.</summary>
    const float Friction = 4;

    /// <summary>Rate at which content that was scrolled beyond its end slows down, and at which it returns to its end.</summary>
    const float EndFriction = 14;

    /// <summary>Speed that one notch of the mouse wheel adds, in units per second.</summary>
    const float SpeedPerWheelNotch = 1400;

    /// <summary>
    /// If the content changes its direction twice within this many seconds, somebody may be shaking the list. It then moves slowly for a
    /// moment, because its items would flash. It never stops, because the child may only have corrected a quick movement.
    /// </summary>
    const float MinSecondsBetweenTurns = 0.3f;

    /// <summary>Slower content may change its direction at any time. In units per second.</summary>
    const float MinTurnSpeed = 500;

    /// <summary>
    /// A shaken list is slow for this many seconds after each change of direction. This is longer than <see cref="MinSecondsBetweenTurns"/>,
    /// so that the list stays slow until the shaking ends.
    /// </summary>
    const float SlowSeconds = 0.4f;

    /// <summary>Top speed of a shaken list, in units per second.</summary>
    const float MaxShakenSpeed = 250;

    /// <summary>Gliding content stops below this speed, in units per second.</summary>
    const float MinSpeed = 1;

    /// <summary>Content that returns to its end jumps there when it is closer than this.</summary>
    const float MinOffsetBeyondEnd = 1;

    /// <summary>If the content is larger than the list by less than this, the difference is a rounding error.</summary>
    const float MinOverflow = 1;

    /// <summary>Rate at which the measured velocity of a drag approaches the finger's current velocity, per second.</summary>
    public const float VelocitySmoothing = 24;

    /// <summary>Converts between UI positions (y up) and scroll positions (y down).</summary>
    static readonly Vector2 FlipY = new(1, -1);

    /// <summary>
    /// Converts between the offset of the content (y up) and the scroll position (y down). Scrolling to the right moves the content to the
    /// left, so x changes its sign. Scrolling down moves it up, so y is the same.
    /// </summary>
    static readonly Vector2 FlipX = new(-1, 1);

    bool isDragged;

    /// <summary>Scroll speed in units per second.</summary>
    Vector2 velocity;

    /// <summary>The latest <see cref="velocity"/> above <see cref="MinTurnSpeed"/>.</summary>
    Vector2 fastVelocity;

    // Times as GameTime.RealNow.
    double turnTime;
    double slowEnd;

    /// <summary>The box with the scrollable content, anchored to the top left corner of the list.</summary>
    public Box Content { get; private set; } = null!;

    /// <summary>How far the content is scrolled to the right and down.</summary>
    public Vector2 Position
    {
        get => Content.Offset * FlipX;
        set
        {
            // Otherwise, a list at rest would update the transforms of all its items in each frame.
            if (value != Position) Content.Offset = value * FlipX;
        }
    }

    /// <summary>The position when the content is scrolled to its end.</summary>
    public Vector2 MaxPosition
    {
        get
        {
            var overflow = Content.Size - VisibleArea.Size;
            var x = overflow.X < MinOverflow ? 0 : overflow.X;
            var y = overflow.Y < MinOverflow ? 0 : overflow.Y;
            return new(x, y);
        }
    }

    /// <summary>Whether some of the content lies outside the visible area.</summary>
    internal bool CanScroll => MaxPosition != default;

    Box VisibleArea => Node.Get<Box>()!;

    bool IsUnderPointer
    {
        get
        {
            for (var node = Input.FirstFinger.Element; node; node = node.Parent)
            {
                if (node == Node) return true;
            }
            return false;
        }
    }

    /// <summary>Stops the motion after a fling. If the player is dragging the content, the list no longer follows the finger.</summary>
    public void Stop()
    {
        isDragged = false;
        velocity = default;
    }

    internal override void Attach(Node node)
    {
        base.Attach(node);
        node.Add<ClipToBox>();
        var topLeft = new Vector2(0, 1);
        Content = node.AddChild("Content").Add(new Box { Anchor = topLeft, Pivot = topLeft });
    }

    protected internal override void OnPointerDragStart() => isDragged = true;
    protected internal override void OnPointerDragEnd() => isDragged = false;

    protected internal override void OnDisable() => Stop();

    protected internal override void OnUpdate()
    {
        var seconds = Time.RealDelta;
        if (seconds == 0) return;
        if (isDragged) Drag(seconds);
        else Glide(seconds);
        if (velocity.Length() > MinTurnSpeed) SlowDownIfShaken();
    }

    void SlowDownIfShaken()
    {
        var hasTurned = Vector2.Dot(velocity, fastVelocity) < 0;
        fastVelocity = velocity;
        if (!hasTurned) return;

        var secondsSinceTurn = Time.RealNow - turnTime;
        turnTime = Time.RealNow;
        if (secondsSinceTurn < MinSecondsBetweenTurns) SlowDown();
    }

    void SlowDown() => slowEnd = Time.RealNow + SlowSeconds;

    /// <summary>Moves the content with the finger.</summary>
    void Drag(float seconds)
    {
        var previousPointerPosition = Input.PointerPosition - Input.PointerDelta;
        var fingerMovement = ScreenToList(Input.PointerPosition) - ScreenToList(previousPointerPosition);
        // Beyond its ends, the content follows the finger only half of the way. So the finger has dragged it twice as far beyond the end as
        // it is now.
        var previousDraggedPosition = Position + OffsetBeyondEnd(Position);
        var draggedPosition = previousDraggedPosition - OnlyScrollable(fingerMovement);
        var nextPosition = draggedPosition - OffsetBeyondEnd(draggedPosition) / 2;

        var latestVelocity = (nextPosition - Position) / seconds;
        velocity = Vector2.Lerp(velocity, latestVelocity, Smoothing.Fraction(VelocitySmoothing, seconds));
        Position += LimitIfShaken(latestVelocity) * seconds;
    }

    void Glide(float seconds)
    {
        if (IsUnderPointer)
        {
            if (Input.FirstFinger.WasPressed) Stop();
            if (Input.WheelForUI != 0) Push();
        }

        var nextPosition = Position + LimitIfShaken(velocity) * seconds;
        var offsetBeyondEnd = OffsetBeyondEnd(nextPosition);
        var isBeyondEnd = offsetBeyondEnd != default;
        var friction = isBeyondEnd ? EndFriction : Friction;
        velocity *= MathF.Exp(-friction * seconds);
        if (velocity.Length() < MinSpeed) velocity = default;

        var isNearEnd = offsetBeyondEnd.Length() < MinOffsetBeyondEnd;
        var returnedFraction = isNearEnd ? 1 : 1 - MathF.Exp(-EndFriction * seconds);
        Position = nextPosition - offsetBeyondEnd * returnedFraction;
    }

    /// <summary>Accelerates the content with the mouse wheel.</summary>
    void Push()
    {
        var push = OnlyScrollable(new(0, -Input.WheelForUI * SpeedPerWheelNotch));
        // A touchpad reports many small movements instead of whole notches. When the fingers leave it, the last ones may go back a little,
        // which mustn't stop the content.
        var isWholeNotch = push.Length() > MinTurnSpeed;
        var isFast = velocity.Length() > MinTurnSpeed;
        var isTurnedBack = Vector2.Dot(push, velocity) < 0;
        if (isWholeNotch && isFast && isTurnedBack)
        {
            // The content would otherwise rush on, and flash if the wheel turned back and forth.
            velocity = default;
            SlowDown();
        }
        velocity += push;
    }

    /// <summary>Returns the velocity with which the content may move now.</summary>
    Vector2 LimitIfShaken(Vector2 wantedVelocity)
    {
        var isShaken = Time.RealNow < slowEnd;
        var wantedSpeed = wantedVelocity.Length();
        if (!isShaken || wantedSpeed <= MaxShakenSpeed) return wantedVelocity;
        return wantedVelocity / wantedSpeed * MaxShakenSpeed;
    }

    /// <summary>Converts a screen point to a point of the visible area, with y down.</summary>
    Vector2 ScreenToList(Vector2 screenPoint) => VisibleArea.ScreenToLocal(screenPoint) * FlipY;

    /// <summary>Returns how far a position lies outside the scroll range.</summary>
    Vector2 OffsetBeyondEnd(Vector2 position) => position - Vector2.Clamp(position, default, MaxPosition);

    /// <summary>Sets x or y to 0 if the list can't scroll in this direction, because it shows the whole width or height.</summary>
    Vector2 OnlyScrollable(Vector2 vector)
    {
        var x = MaxPosition.X > 0 ? vector.X : 0;
        var y = MaxPosition.Y > 0 ? vector.Y : 0;
        return new(x, y);
    }
}
