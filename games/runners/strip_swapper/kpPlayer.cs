namespace Whale.Runners.StripSwapper;

/// <summary>The monkey, which runs to the right, faster and faster up to a limit. Gravity is reversed below the bridge.</summary>
public sealed class kpPlayer : Component
{
    /// <summary>Position above the bridge, from which the monkey drops when a run starts.</summary>
    static readonly Vector2 spawnPoint = new(0, 1.5f);

    const float jumpForce = 5;

    const float gravity = 25;

    /// <summary>At a speed of 1, the monkey runs this many units per second.</summary>
    const float SpeedScale = 0.2f;

    /// <summary>Speed at the start of a run.</summary>
    const float moveSpeed = 10;

    const float maxMoveSpeed = 25;

    /// <summary>The speed increases by this value per second, up to <see cref="maxMoveSpeed"/>.</summary>
    const float increaseValue = 1;

    public Node look;
    public Figure figure;
    public Button jumpButton, upButton, downButton;

    /// <summary>Multiplier for the monkey's speed. It is below 1 while the guide hand shows what to press.</summary>
    public float SpeedFactor { get; set; } = 1;

    Body2D rb = null!;
    float speed;
    bool bottom, grounded, dead;

    /// <summary>Called when the monkey hits a stone.</summary>
    public Action Died { get; set; } = () => { };

    public Action<Node> CoinFound { get; set; } = _ => { };

    int Side => bottom ? -1 : 1;

    /// <summary>Returns the button that steers the monkey past a stone, or null if the stone isn't in the way.</summary>
    public Button? ButtonToPass(Node stone) =>
        !grounded || !Strip.IsBlocked(stone, Side) ? null
        : Strip.IsBlocked(stone, -Side) ? jumpButton
        : bottom ? upButton : downButton;

    protected override void OnCreate()
    {
        rb = Node.Get<Body2D>()!;
        World.Physics2D.Gravity = new(0, -gravity);
    }

    protected override void OnStart()
    {
        jumpButton.OnPress(Jump);
        upButton.OnPress(Swap);
        downButton.OnPress(Swap);
    }

    /// <summary>Moves the monkey to the start, where it hangs in the air until the run begins.</summary>
    public void ResetPlayer()
    {
        Halt();
        rb.Velocity = default;
        Node.Position2D = spawnPoint;
        (speed, grounded, dead) = (moveSpeed, false, false);
        figure.GetUp();
        Turn(toBottom: false);
    }

    public void Begin()
    {
        rb.Type = BodyType.Dynamic;
        figure.Walk(1);
    }

    public void Halt()
    {
        rb.Type = BodyType.Kinematic;
        figure.Walk(0);
    }

    protected override void OnFixedUpdate()
    {
        if (rb.Type == BodyType.Kinematic) return;
        speed = MathF.Min(speed + increaseValue * Time.FixedStep, maxMoveSpeed);
        // Always use the full speed in the air, so that even an early jump gets over the stone.
        var pace = grounded ? speed * SpeedFactor : maxMoveSpeed;
        rb.Velocity = rb.Velocity with { X = dead ? 0 : pace * SpeedScale };
    }

    protected override void OnUpdate() => figure.IsInAir = !grounded;

    void Jump()
    {
        if (!grounded || dead) return;
        grounded = false;
        rb.Velocity = rb.Velocity with { Y = 0 };
        rb.AddImpulse(new(0, jumpForce * Side));
        Sound.Play(Sounds.Jump, 0.6f);
    }

    /// <summary>Moves the monkey from the top of the bridge to its underside, or back.</summary>
    void Swap()
    {
        if (!grounded || dead) return;
        var from = look.Position;
        Node.Position2D -= new Vector2(0, Side * (Node.Get<Collider>()!.Bounds.Size.Y + Strip.PlatformHeight));
        rb.Velocity = rb.Velocity with { Y = 0 };
        Turn(!bottom);
        look.Position = from;
        look.MoveToLocal(default, 0.15f);
        Sound.Play(Sounds.Whoosh, 0.7f);
    }

    void Turn(bool toBottom)
    {
        bottom = toBottom;
        rb.GravityScale = Side;
        look.StopTweens();
        look.LocalPosition2D = default;
        look.ScaleTo(new Vector3(1, Side, 1), 0.15f);
        (upButton.Node.IsActive, downButton.Node.IsActive) = (bottom, !bottom);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.IsSolid) grounded = true;
        else if (dead) return;
        else if (contact.OtherNode.Tag == "jinbi") CoinFound(contact.OtherNode);
        else if (contact.OtherNode.Tag == "Obstacle") Die();
    }

    void Die()
    {
        dead = true;
        figure.Fall();
        this.ShowBurst(look: BurstLook.Puff);
        Died();
    }
}
