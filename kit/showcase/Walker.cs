namespace Whale.Kit.Showcase;

/// <summary>
/// Lets the player control a figure, which collects stars. The joystick makes the figure walk and jump, and a button knocks over other
/// figures nearby.
/// </summary>
public sealed class Walker : Component
{
    // In units and seconds.
    const float WalkSpeed = 5;
    const float JumpSpeed = 13;
    const float Gravity = 20;
    const float HitDistance = 2;
    const float SecondsOnGround = 2;

    public required Figure Figure { get; init; }
    public required Joystick Joystick { get; init; }
    public required Button HitButton { get; init; }

    /// <summary>Height of the figure's centre while it stands on the ground.</summary>
    public float StandingY { get; init; }

    float verticalSpeed;

    protected override void OnStart() => HitButton.OnPress(Hit);

    protected override void OnUpdate()
    {
        var direction = Joystick.Direction;
        Figure.Walk(direction.X); // only moves the legs
        var beginsJump = !Figure.IsInAir && direction.Y > 0.5f;
        if (beginsJump) verticalSpeed = JumpSpeed;
        verticalSpeed -= Gravity * Time.Delta;

        var velocity = new Vector2(direction.X * WalkSpeed, verticalSpeed);
        var position = Node.Position2D + velocity * Time.Delta;
        Figure.IsInAir = position.Y > StandingY;
        if (!Figure.IsInAir)
        {
            position.Y = StandingY;
            verticalSpeed = 0;
        }
        Node.Position2D = position;
    }

    void Hit()
    {
        Figure.SwingArm();
        foreach (var other in World.FindAll<Figure>())
        {
            var distance = Vector2.Distance(other.Node.Position2D, Node.Position2D);
            if (other == Figure || distance > HitDistance) continue;
            other.Fall();
            After(SecondsOnGround, other.GetUp);
        }
    }

    /// <summary>Collects a star. The figure can't touch anything else, because the other figures have no collider.</summary>
    protected override void OnContactStart(Contact contact)
    {
        contact.OtherNode.ShowBurst();
        contact.OtherNode.Destroy();
        Sound.Play(Sounds.Coin);
    }
}
