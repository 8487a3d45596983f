namespace Whale.TapGames.BirdCatch;

/// <summary>The plane. It flies where the joystick points, to the finger on the sky, or after a bird that was tapped.</summary>
public sealed class FbPlayerController : Component
{
    const float DeadZone = 0.05f;

    /// <summary>Degrees by which it lifts or lowers its nose.</summary>
    const float Lean = 25;

    /// <summary>Units a second.</summary>
    const float moveSpeed = 5;

    /// <summary>So often it is remembered where the plane is, and for so long.</summary>
    const float StepSeconds = 0.5f, TrackSeconds = 20;

    public Joystick joystick;

    /// <summary>How far beside a bird a finger still means it.</summary>
    const float Reach = 0.8f;

    /// <summary>It flies after this bird until it has it, or the child wants something else.</summary>
    FbBirdBehavior? tapped;

    /// <summary>Where it was of late. Who flies the same way again and again finds no bird there.</summary>
    public Queue<Vector2> Track { get; } = [];

    protected override void OnStart()
    {
        Node.Zoom = 0;
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        Every(StepSeconds, Remember, first: 0);
    }

    void Remember()
    {
        Track.Enqueue(Node.Position2D);
        if (Track.Count > TrackSeconds / StepSeconds) Track.Dequeue();
    }

    protected override void OnUpdate()
    {
        var way = Way();
        Node.Position2D = Vector2.Clamp(Node.Position2D + way * moveSpeed * Time.Delta, FbBirdBehavior.Field.Min, FbBirdBehavior.Field.Max);

        var look = Node.Child("Look")!;
        if (MathF.Abs(way.X) > DeadZone) look.LocalScale = new(MathF.Sign(way.X), 1, 1);
        look.Angle = Lean * way.Y * look.LocalScale.X;
    }

    protected override void OnDisable() => tapped = null;

    /// <summary>At most 1 long, and less on the last unit before the finger.</summary>
    Vector2 Way()
    {
        if (joystick.Direction.Length() > DeadZone)
        {
            tapped = null;
            return Vector2.Normalize(joystick.Direction);
        }
        if (!World.Pointer.IsTouching) return tapped ? Vector2.Normalize(tapped.Node.Position2D - Node.Position2D) : default;
        var finger = World.Pointer.ToWorld(Input.Pointer);
        tapped = Node.Parent!.GetAll<FbBirdBehavior>().Where(bird => Distance(bird) < Reach).MinBy(Distance);
        var left = finger - Node.Position2D;
        return left / MathF.Max(1, left.Length());

        float Distance(FbBirdBehavior bird) => Vector2.Distance(bird.Node.Position2D, finger);
    }

    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Get<FbBirdBehavior>() is { } bird) Node.GetAbove<FbGameManager>()!.CatchBird(bird);
    }
}
