namespace Whale.Jumps.ColourJump;

/// <summary>The jellyfish. Each tap lifts it a little, and between the taps it sinks.</summary>
public sealed class Player : Component
{
    static readonly Vector2 PositionOnRock = new(0, -3.5f);

    /// <summary>
    /// Upward speed after a tap, in units per second. Below 3, the jellyfish hardly gets anywhere. Above 5, each tap lifts it so far that it
    /// can't wait between two obstacles.
    /// </summary>
    public float jumpForce = 4;

    /// <summary>Fraction of the world's gravity that pulls the jellyfish down.</summary>
    public float defaultGravity = 0.65f;

    /// <summary>Factor for the gravity while the jellyfish rises.</summary>
    public float jumpGravityMult = 0.7f;

    /// <summary>
    /// Factor for the gravity while the jellyfish sinks. It hardly matters, because <see cref="maxSinkSpeed"/> is soon reached.
    /// </summary>
    public float fallGravityMult = 1.5f;

    /// <summary>Maximum downward speed, in units per second.</summary>
    public float maxSinkSpeed = 0.6f;

    public Node look;
    public Manager manager;

    public Action Died { get; set; } = () => { };

    Body2D Body => Node.Get<Body2D>()!;

    protected override void OnCreate() => this.OnLeaveView(TriggerGameOver);

    /// <summary>Puts the jellyfish on its rock, where it waits.</summary>
    public void ResetPlayer()
    {
        Freeze();
        this.StopTweens();
        Node.Position2D = PositionOnRock;
        Node.LocalAngle = 0;
        Node.Get<Trail>()!.Clear();
    }

    /// <summary>Starts the round. The jellyfish leaves its rock at half the speed of a jump.</summary>
    public void Begin()
    {
        IsEnabled = true;
        Body.Type = BodyType.Dynamic;
        Swim(jumpForce / 2);
    }

    protected override void OnUpdate()
    {
        if (!World.Pointer.WasTapOrSpacePressed || manager.IsTapLate) return;
        manager.ExpectLateTaps(); // The second tap of a double tap would lift the jellyfish too far.
        Swim(jumpForce);
        Sound.Play(Sounds.Jump, volume: 0.6f);
    }

    /// <summary>Pushes the jellyfish up. It flattens, stretches, and returns to its usual shape.</summary>
    void Swim(float speed)
    {
        Body.Velocity = new(0, speed);
        look.StopTweens();
        look.LocalScale = new(1.25f, 0.75f, 1);
        look.ScaleTo(new Vector3(0.9f, 1.1f, 1), 0.2f).ThenStart(look.ScaleTo(1, 0.4f));
    }

    protected override void OnFixedUpdate()
    {
        var isRising = Body.Velocity.Y > 0.1f;
        Body.GravityScale = defaultGravity * (isRising ? jumpGravityMult : fallGravityMult);
        Body.Velocity = new(0, MathF.Max(Body.Velocity.Y, -maxSinkSpeed));
    }

    protected override void OnContactStart(Contact contact)
    {
        // Only the rock is solid. Animals have triggers.
        if (!contact.IsSolid) TriggerGameOver();
    }

    void TriggerGameOver()
    {
        if (!IsEnabled) return;
        Freeze();
        this.ShowBurst(look: BurstLook.Puff);
        this.TurnBy(180, 0.5f);
        this.MoveBy(new(0, -1.5f), 1.2f);
        Died();
    }

    /// <summary>Disables taps and physics, so that only the game moves the jellyfish.</summary>
    void Freeze()
    {
        IsEnabled = false;
        Body.Type = BodyType.Kinematic;
    }
}
