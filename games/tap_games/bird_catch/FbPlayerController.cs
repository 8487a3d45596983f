namespace Whale.TapGames.BirdCatch;

/// <summary>The plane. It flies where the joystick points, or to the finger on the sky.</summary>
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
        var direction = joystick.Direction.Length() > DeadZone ? Vector2.Normalize(joystick.Direction) : World.Pointer.IsTouching ? Steering.ToPointer(this) : default;
        Node.Position2D = Vector2.Clamp(Node.Position2D + direction * moveSpeed * Time.Delta, FbBirdBehavior.Field.Min, FbBirdBehavior.Field.Max);

        var look = Node.Child("Look")!;
        if (MathF.Abs(direction.X) > DeadZone) look.LocalScale = new(MathF.Sign(direction.X), 1, 1);
        look.Angle = Lean * direction.Y * look.LocalScale.X;
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.Node.Get<FbBirdBehavior>() is { } bird) Node.GetInParents<FbGameManager>()!.CatchBird(bird);
    }
}
