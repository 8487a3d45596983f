namespace Whale.Runners.StripSwapper;

/// <summary>The monkey, which runs to the right, faster and faster up to a limit. Gravity is reversed below the bridge.</summary>
public sealed class kpPlayer : Component
{
    /// <summary>At a speed of 1, the monkey runs this many units per second.</summary>
    const float SpeedScale = 0.2f;

    /// <summary>In the air, the monkey has at least this speed, so that even an early jump gets over the stone.</summary>
    const float MinJumpSpeed = 25;

    /// <summary>Position above the bridge, from which the monkey drops when a run starts.</summary>
    public Vector2 spawnPoint = new(0, 1.5f);

    /// <summary>Whether the monkey can jump. If not, no stones lie in the middle of the bridge, where they block both sides.</summary>
    public bool enableJump = true;

    /// <summary>Impulse with which a jump starts. Below 4, jumps are so short that early ones end on the stone.</summary>
    public float jumpForce = 5;

    /// <summary>
    /// Acceleration towards the bridge, in units per second squared. Above 30, jumps are so short that early ones end on the stone.
    /// </summary>
    public float gravity = 25;

    /// <summary>Distance from the bridge at which the monkey arrives when it changes sides. Then it falls onto the bridge.</summary>
    public float swapOffset;

    // Speed at the start of a run, and its maximum, both in fifths of a unit per second.
    public float moveSpeed = 10;
    public float maxMoveSpeed = 25;

    /// <summary>The speed increases by this value per second, up to <see cref="maxMoveSpeed"/>.</summary>
    public float increaseValue = 1;

    /// <summary>The visible monkey. It slides to its new side, while the collider is there already.</summary>
    public Node look;

    public Figure figure;
    public Button jumpButton, upButton, downButton;

    Body2D rb = null!;
    float speed;

    /// <summary>Whether the monkey is below the bridge.</summary>
    bool bottom;

    /// <summary>Whether the monkey stands on the bridge or hangs from it.</summary>
    bool grounded;

    bool dead;

    /// <summary>Multiplier for the monkey's speed. It is below 1 while the guide hand shows what to press.</summary>
    public float SpeedFactor { get; set; } = 1;

    /// <summary>Called when the monkey hits a stone.</summary>
    public Action Died { get; set; } = () => { };

    public Action<Node> CoinFound { get; set; } = _ => { };

    /// <summary>1 above the bridge, or -1 below it.</summary>
    int Side => bottom ? -1 : 1;

    protected override void OnCreate()
    {
        rb = Node.Get<Body2D>()!;
        World.Physics2D.Gravity = new(0, -gravity);
    }

    protected override void OnStart()
    {
        jumpButton.OnPress(Jump);
        jumpButton.Node.IsActive = enableJump;
        upButton.OnPress(Swap);
        downButton.OnPress(Swap);
    }

    /// <summary>Moves the monkey to the start, where it hangs in the air until the run begins.</summary>
    public void ResetPlayer()
    {
        Halt();
        rb.Velocity = default;
        Node.Position2D = spawnPoint;
        speed = moveSpeed;
        grounded = false;
        dead = false;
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
        var isHalted = rb.Type == BodyType.Kinematic;
        if (isHalted) return;
        speed = MathF.Min(speed + increaseValue * Time.FixedStep, maxMoveSpeed);
        var currentSpeed = grounded ? speed * SpeedFactor : MathF.Max(speed, MinJumpSpeed);
        rb.Velocity = rb.Velocity with { X = dead ? 0 : currentSpeed * SpeedScale };
    }

    protected override void OnUpdate() => figure.IsInAir = !grounded;

    /// <summary>Returns the button that steers the monkey past a stone, or null if the stone isn't in the way.</summary>
    public Button? ButtonToPressFor(Node stone)
    {
        if (!grounded || !Bridge.IsBlocking(stone, Side)) return null;
        var isOtherSideBlocked = Bridge.IsBlocking(stone, -Side);
        if (isOtherSideBlocked) return jumpButton;
        return bottom ? upButton : downButton;
    }

    /// <summary>Makes the monkey jump away from the bridge.</summary>
    void Jump()
    {
        if (!enableJump || !grounded || dead) return;
        grounded = false;
        rb.Velocity = rb.Velocity with { Y = 0 };
        rb.AddImpulse(new(0, jumpForce * Side));
        Sound.Play(Sounds.Jump, volume: 0.6f);
    }

    /// <summary>Moves the monkey from the top of the bridge to its underside, or back.</summary>
    void Swap()
    {
        if (!grounded || dead) return;
        var oldLookPosition = look.Position;
        var monkeyHeight = Node.Get<Collider>()!.Bounds.Size.Y;
        Node.Position2D -= new Vector2(0, Side * (monkeyHeight + Bridge.PlatformHeight + swapOffset));
        rb.Velocity = rb.Velocity with { Y = 0 };
        Turn(!bottom);

        // The visible monkey slides from its old position to the new one.
        look.Position = oldLookPosition;
        look.MoveToLocal(default, 0.15f);
        Sound.Play(Sounds.Whoosh, volume: 0.7f);
    }

    /// <summary>Turns the monkey and its gravity towards the bridge.</summary>
    void Turn(bool toBottom)
    {
        bottom = toBottom;
        rb.GravityScale = Side;
        look.StopTweens();
        look.LocalPosition2D = default;
        look.ScaleTo(new Vector3(1, Side, 1), 0.15f);
        upButton.Node.IsActive = bottom;
        downButton.Node.IsActive = !bottom;
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.IsSolid)
        {
            // Only the bridge is solid.
            grounded = true;
            return;
        }
        if (dead) return;
        if (contact.OtherNode.Tag == Bridge.CoinTag) CoinFound(contact.OtherNode);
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
