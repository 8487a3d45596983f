namespace Whale.Engine;

/// <summary>A scrollable area. The player can drag or fling its content, or scroll with the mouse wheel.</summary>
public sealed class ScrollList : Component
{
    const float Friction = 4;
    const float PullBack = 14;
    const float WheelPush = 1400;
    const float Stillness = 1;

    /// <summary>Converts between UI positions (y up) and scroll positions (y down).</summary>
    static readonly Vector2 Down = new(1, -1);

    Vector2 grip;
    Vector2 velocity;
    bool isDragged;

    /// <summary>The box with the scrollable content, anchored to the top left corner of the list.</summary>
    public Box Content { get; private set; } = null!;

    /// <summary>How far the content is scrolled to the right and down.</summary>
    public Vector2 Position
    {
        get => -Content.Offset * Down;
        set
        {
            if (value == Position) return;
            Content.Offset = -value * Down;
            Scrolled.Raise(value);
        }
    }

    /// <summary>The position when the content is scrolled to its end.</summary>
    public Vector2 MaxPosition => Vector2.Max(default, Content.Size - Window.Size);

    public Signal<Vector2> Scrolled { get; } = new();

    Box Window => Node.Get<Box>()!;

    /// <summary>Stops the motion after a fling.</summary>
    public void Stop() => velocity = default;

    internal override void Attach(Node node)
    {
        base.Attach(node);
        node.Add<ClipToBox>();
        Content = node.AddChild("Content").Add(new Box { Anchor = new(0, 1), Pivot = new(0, 1) });
    }

    protected internal override void OnPointerDragStart() => (isDragged, grip) = (true, Position + Inside(World.Pointer.PressPoint));
    protected internal override void OnPointerDragEnd() => isDragged = false;

    protected internal override void OnDisable() => (isDragged, velocity) = (false, default);

    protected internal override void OnUpdate()
    {
        var seconds = Time.RealDelta;
        if (seconds == 0) return;
        if (isDragged) Drag(seconds);
        else Glide(seconds);
    }

    bool IsUnderPointer
    {
        get
        {
            var node = World.Pointer.Target;
            while (node && node != Node) node = node.Parent;
            return node;
        }
    }

    Vector2 Inside(Vector2 screenPoint) => Window.ScreenToLocal(screenPoint) * Down;

    void Drag(float seconds)
    {
        var before = Position;
        var wanted = Movable(grip - Inside(Input.PointerPosition));
        Position = wanted - Beyond(wanted) / 2;
        velocity = Vector2.Lerp(velocity, (Position - before) / seconds, 0.4f);
    }

    void Glide(float seconds)
    {
        if (IsUnderPointer)
        {
            if (Input.First.WasPressed) Stop();
            velocity += Movable(new Vector2(0, -Input.WheelTurn * WheelPush));
        }
        var next = Position + velocity * seconds;
        var beyond = Beyond(next);
        velocity *= MathF.Exp(-(beyond == default ? Friction : PullBack) * seconds);
        if (velocity.Length() < Stillness) velocity = default;
        Position = beyond.Length() < Stillness ? next - beyond : next - beyond * (1 - MathF.Exp(-PullBack * seconds));
    }

    /// <summary>Returns how far a position lies outside the scroll range.</summary>
    Vector2 Beyond(Vector2 position) => position - Vector2.Clamp(position, default, MaxPosition);

    /// <summary>Returns only the part of a movement that can scroll the content.</summary>
    Vector2 Movable(Vector2 direction) => new(MaxPosition.X > 0 ? direction.X : 0, MaxPosition.Y > 0 ? direction.Y : 0);
}
