namespace Whale.TapGames.BirdCatch;

/// <summary>The plane. It flies in the direction of the joystick, or towards the player's finger.</summary>
public sealed class FbPlayerController : Component
{
    const float DeadZone = 0.05f;

    /// <summary>Largest angle by which the plane's nose points up or down, in degrees.</summary>
    const float Lean = 25;

    /// <summary>Units per second.</summary>
    const float moveSpeed = 5;

    /// <summary>Seconds between two positions in <see cref="Track"/>, and seconds for which each position is stored.</summary>
    const float StepSeconds = 0.5f, TrackSeconds = 20;

    public Joystick joystick;

    /// <summary>Recent positions of the plane. Birds avoid them, so a child who flies the same circle all the time catches none.</summary>
    public Queue<Vector2> Track { get; } = [];

    protected override void OnStart()
    {
        Node.UniformScale = 0;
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
        var direction = joystick.Direction.Length() > DeadZone ? Vector2.Normalize(joystick.Direction) : World.Pointer.IsHeldInWorld ? Steering.ToPointer(this) : default;
        Node.Position2D = Vector2.Clamp(Node.Position2D + direction * moveSpeed * Time.Delta, FbBirdBehavior.Field.Min, FbBirdBehavior.Field.Max);

        var look = Node.FindChild("Look")!;
        if (MathF.Abs(direction.X) > DeadZone) look.LocalScale = new(MathF.Sign(direction.X), 1, 1);
        look.LocalAngle = Lean * direction.Y * look.LocalScale.X;
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<FbBirdBehavior>() is { } bird) Node.GetInParents<FbGameManager>()!.CatchBird(bird);
    }
}
