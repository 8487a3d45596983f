namespace Whale.TapGames.BirdCatch;

/// <summary>The plane. It flies in the direction of the joystick, or towards the player's finger.</summary>
public sealed class FbPlayerController : Component
{
    /// <summary>Smaller movements of the joystick are ignored. Its largest movement is 1.</summary>
    const float DeadZone = 0.05f;

    /// <summary>Largest angle by which the plane's nose points up or down, in degrees.</summary>
    const float MaxTilt = 25;

    /// <summary>Seconds between two positions in <see cref="RecentPositions"/>.</summary>
    const float PositionInterval = 0.5f;

    /// <summary>Seconds for which each position stays in <see cref="RecentPositions"/>.</summary>
    const float PositionLifetime = 20;

    /// <summary>Units per second.</summary>
    public float moveSpeed = 5;

    public Joystick joystick;

    /// <summary>Positions of the plane in the last seconds, up to the present one. Birds avoid all of them.</summary>
    public Queue<Vector2> RecentPositions { get; } = [];

    protected override void OnStart()
    {
        Node.UniformScale = 0;
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        Every(PositionInterval, StorePosition, firstDelay: 0);
    }

    void StorePosition()
    {
        RecentPositions.Enqueue(Node.Position2D);
        if (RecentPositions.Count > PositionLifetime / PositionInterval) RecentPositions.Dequeue();
    }

    protected override void OnUpdate()
    {
        var direction = FlightDirection();
        var position = Node.Position2D + direction * moveSpeed * Time.Delta;
        Node.Position2D = Vector2.Clamp(position, FbBirdBehavior.FlightArea.Min, FbBirdBehavior.FlightArea.Max);

        var look = Node.FindChild("Look")!;
        if (MathF.Abs(direction.X) > DeadZone) look.LocalScale = new(MathF.Sign(direction.X), 1, 1);
        // The picture is mirrored while the plane flies left, so the same tilt needs the opposite angle.
        look.LocalAngle = MaxTilt * direction.Y * look.LocalScale.X;
    }

    /// <summary>Returns the direction in which the player steers, with a length of at most 1.</summary>
    Vector2 FlightDirection()
    {
        if (joystick.Direction.Length() > DeadZone) return Vector2.Normalize(joystick.Direction);
        if (World.Pointer.IsHeldInWorld) return Steering.ToPointer(this);
        return default;
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<FbBirdBehavior>() is { } bird) Node.GetInParents<FbGameManager>()!.CatchBird(bird);
    }
}
