namespace Whale.Kit.Showcase;

/// <summary>
/// Lets the player control a figure. The joystick makes the figure walk and jump, and a button knocks over other figures nearby.
/// </summary>
public sealed class Walker : Component
{
    const float Speed = 5;
    const float Jump = 13;
    const float Gravity = 20;
    const float Reach = 2;

    public required Figure Figure { get; init; }
    public required Joystick Joystick { get; init; }
    public required Button HitButton { get; init; }
    public float Ground { get; init; }

    float climb;

    protected override void OnStart() => HitButton.OnPress(Hit);

    protected override void OnUpdate()
    {
        var direction = Joystick.Direction;
        Figure.Walk(direction.X);
        if (!Figure.IsInAir && direction.Y > 0.5f) climb = Jump;
        climb -= Gravity * Time.Delta;
        var position = Node.Position2D + new Vector2(direction.X * Speed, climb) * Time.Delta;
        Figure.IsInAir = position.Y > Ground;
        if (!Figure.IsInAir) (position.Y, climb) = (Ground, 0);
        Node.Position2D = position;
    }

    void Hit()
    {
        Figure.SwingArm();
        foreach (var other in World.FindAll<Figure>())
        {
            if (other == Figure || Vector2.Distance(other.Node.Position2D, Node.Position2D) > Reach) continue;
            other.Fall();
            After(2, other.GetUp);
        }
    }

    protected override void OnContactStart(Contact contact)
    {
        contact.OtherNode.ShowBurst();
        contact.OtherNode.Destroy();
        Sound.Play(Sounds.Coin);
    }
}
