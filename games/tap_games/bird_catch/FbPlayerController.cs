namespace Whale.TapGames.BirdCatch;

/// <summary>The plane. It flies where the joystick points, or to the finger on the sky.</summary>
public sealed class FbPlayerController : Component
{
    const float DeadZone = 0.05f;

    /// <summary>Degrees by which it lifts or lowers its nose.</summary>
    const float Lean = 25;

    /// <summary>Units a second.</summary>
    const float moveSpeed = 5;

    public Joystick joystick;

    protected override void OnStart()
    {
        Node.Zoom = 0;
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
    }

    protected override void OnUpdate()
    {
        var way = joystick.Direction;
        if (way.Length() > DeadZone) way = Vector2.Normalize(way);
        else way = World.Pointer.IsOverInterface ? default : Steering.ToPointer(this);
        Node.Position2D = Vector2.Clamp(Node.Position2D + way * moveSpeed * Time.Delta, FbBirdBehavior.Field.Min, FbBirdBehavior.Field.Max);

        var look = Node.Child("Look")!;
        if (MathF.Abs(way.X) > DeadZone) look.LocalScale = new(MathF.Sign(way.X), 1, 1);
        look.Angle = Lean * way.Y * look.LocalScale.X;
    }

    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Get<FbBirdBehavior>() is { } bird) Node.GetAbove<FbGameManager>()!.CatchBird(bird);
    }
}
