namespace Whale.Jumps.FallingFloors;

/// <summary>The panda. It walks on the platforms, and glides down from one to the next.</summary>
public sealed class NsPlayer : Component
{
    public const float Height = 1.6f;

    public const float moveSpeed = 5;

    const float airControlFactor = 0.7f;
    const float gravity = 20, maxFallSpeed = 15;

    /// <summary>Vertical position of the spikes. The round ends when the panda touches them.</summary>
    public const float Top = 5;

    /// <summary>The round ends when the panda falls below this vertical position.</summary>
    const float Bottom = -6;

    /// <summary>Smallest distance between the panda and the edge of the screen.</summary>
    const float SideMargin = 0.4f;

    /// <summary>A panda that is launched by a bouncy platform stays at least this far below the spikes.</summary>
    const float Spare = 0.4f;

    const float UmbrellaSeconds = 0.15f;

    public Figure figure;
    public Node umbrella;
    public Button leftButton, rightButton;

    /// <summary>The platform on which the panda stands, or null.</summary>
    Body? ground;

    /// <summary>
    /// Direction of the ignored arrow button, or 0. A button that was held during a landing is ignored until the child releases it and
    /// presses it again.
    /// </summary>
    float ignoredArrow;

    /// <summary>Whether the panda stops after landing, until the child presses an arrow button again.</summary>
    public bool IsCareful { get; set; }

    public Action Died { get; set; } = () => { };

    public Button ArrowTo(NsPlatform platform) => platform.Node.Position2D.X < Node.Position2D.X ? leftButton : rightButton;

    Body2D Body => Node.Get<Body2D>()!;

    protected override void OnCreate()
    {
        Body.GravityScale = gravity / -World.Physics2D.Gravity.Y;
        ResetPlayer();
    }

    public void Begin()
    {
        (IsEnabled, Body.Type) = (true, BodyType.Dynamic);
    }

    /// <summary>Puts the panda in the middle of the screen, where it waits for the start.</summary>
    public void ResetPlayer()
    {
        figure.GetUp();
        this.StopTweens();
        (IsEnabled, Body.Type) = (false, BodyType.Kinematic);
        Node.Position2D = default;
    }

    protected override void OnFixedUpdate()
    {
        var arrow = Steering.ByButtons(leftButton, rightButton);
        if (IsCareful && figure.IsInAir && ground && ground.Node.Get<NsBouncyPlatform>() == null) ignoredArrow = arrow;
        if (arrow != ignoredArrow) ignoredArrow = 0;
        var direction = ignoredArrow == 0 ? Steering.Sideways(this, leftButton, rightButton) : 0;
        var carried = ground is Body2D platform ? platform.Velocity.X : 0;
        var speed = direction * moveSpeed * (ground ? 1 : airControlFactor);
        Body.Velocity = new(speed + carried, MathF.Max(Body.Velocity.Y, -maxFallSpeed));
        figure.Walk(direction);
        figure.IsInAir = !ground;
        ground = null; // set by the next contact
    }

    protected override void OnUpdate()
    {
        var position = Node.Position2D;
        var side = VisibleArea.Window(World).Max.X - SideMargin;
        if (MathF.Abs(position.X) > side) Node.Position2D = position with { X = MathF.CopySign(side, position.X) };
        umbrella.UniformScale = Math.Clamp(umbrella.UniformScale + (ground ? -1 : 1) * Time.Delta / UmbrellaSeconds, 0, 1);
        if (position.Y + Height / 2 >= Top || position.Y < Bottom) Die();
    }

    /// <summary>Moves a panda that fell off the screen back up to the lower edge, so that the child sees what happened.</summary>
    void ComeUp()
    {
        var edge = VisibleArea.Window(World).Min.Y + Height / 2;
        Node.Position2D = Node.Position2D with { Y = MathF.Max(Node.Position2D.Y, edge) };
    }

    protected override void OnContactStart(Contact contact) => OnContact(contact);

    protected override void OnContact(Contact contact)
    {
        if (contact.Normal.Y > 0.5f) ground = contact.Other.Body;
    }

    /// <summary>Throws the panda up, but not as high as the spikes.</summary>
    public void Throw(float speed)
    {
        if (!IsEnabled) return;
        var room = MathF.Max(0, Top - Height / 2 - Spare - Node.Position2D.Y);
        Body.Velocity = new(Body.Velocity.X, MathF.Min(speed + MathF.Abs(Body.Velocity.Y) / 2, MathF.Sqrt(2 * gravity * room)));
    }

    public void Die()
    {
        if (!IsEnabled) return;
        (IsEnabled, Body.Type) = (false, BodyType.Kinematic);
        ComeUp();
        figure.Fall();
        this.ShowBurst(look: BurstLook.Puff);
        this.MoveBy(new(0, -14), 1.2f).Ease(Ease.InBack);
        Died();
    }
}
