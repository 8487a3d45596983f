namespace Whale.Runners.FruitJumper;

/// <summary>Makes the fruit jump when the child taps anywhere. A second tap in the air makes the fruit jump higher.</summary>
public sealed class ggtgPlayerController : Component
{
    /// <summary>Number of jumps that are possible before the fruit lands again.</summary>
    const int maxJumpLevel = 2;

    /// <summary>Despite its name, this is an offset: from the fruit's centre to its lower edge.</summary>
    static readonly Vector2 groundCheck = new(0, -0.5f);

    /// <summary>The fruit is taking off while it rises faster than this fraction of the speed with which a simple jump starts.</summary>
    const float MinTakeOffFraction = 0.645f;

    // Heights of the first and the second jump, in units above the point where the jump starts. Below 1.5, the first jump doesn't clear all
    // of the balls for which the guide hand shows it.
    public float jumpHeight = 2;
    public float doubleJumpHeight = 4;

    /// <summary>Rotation speed in the air, in degrees per second.</summary>
    public float rotationSpeed = 360;

    /// <summary>Multiplier for the fruit's gravity. The higher this value, the less time a jump takes. Its height stays the same.</summary>
    public float gravityScale = 3;

    /// <summary>A falling fruit has landed when its lower edge is this close to the tree stump.</summary>
    public float groundCheckRadius = 0.2f;

    public ggtgGameManager game;
    public Node look;

    /// <summary>Number of jumps since the fruit was on the ground.</summary>
    int jumpLevel;

    bool isGrounded;

    /// <summary>Whether the fruit has just jumped and is still rising fast.</summary>
    public bool IsTakingOff => Body.Velocity.Y > MinTakeOffFraction * StartSpeed(jumpHeight);

    /// <summary>Seconds from the start of a simple jump to its highest point.</summary>
    public float SecondsToPeak => StartSpeed(jumpHeight) / Gravity;

    /// <summary>Downward acceleration, in units per second squared.</summary>
    float Gravity => -World.Physics2D.Gravity.Y * gravityScale;

    Body2D Body => Node.Get<Body2D>()!;

    /// <summary>Whether any finger has touched the screen, or a jump key was pressed.</summary>
    bool WasJumpPressed =>
        Input.WasPointerPressed || Input.FurtherFingers.Any(finger => finger.WasPressed)
        || Input.WasPressed(Key.Space) || Input.WasPressed(Key.Up);

    protected override void OnStart() => Body.GravityScale = gravityScale;

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        if (WasJumpPressed) Jump();
        if (isGrounded) return;

        // Right after a jump, the fruit is still close to the platform, but it rises.
        var isRising = Body.Velocity.Y > 0.1f;
        if (!isRising && IsOnPlatform()) Land();
        else Spin();
    }

    /// <summary>Turns the fruit counter-clockwise while it rises, and back while it falls.</summary>
    void Spin()
    {
        var direction = Body.Velocity.Y > 0 ? 1 : -1;
        look.LocalAngle += direction * rotationSpeed * Time.Delta;
    }

    bool IsOnPlatform() => World.Physics2D.OverlapCircle(Node.Position2D + groundCheck, groundCheckRadius).Contains(game.platform);

    public void Jump()
    {
        if (jumpLevel == maxJumpLevel) return;
        var isFirstJump = jumpLevel == 0;
        jumpLevel++;
        isGrounded = false;

        var height = isFirstJump ? jumpHeight : doubleJumpHeight;
        Body.Velocity = new(0, StartSpeed(height));

        Sound.Play(isFirstJump ? Sounds.Jump : Sounds.Whoosh, volume: 0.5f);
        Burst.ShowAt(game.Node, Node.Position + new Vector3(groundCheck, 0), BurstLook.Puff, width: 2.5f);
        Squash(new(0.8f, 1.25f, 1));
    }

    /// <summary>Returns the speed with which the fruit rises exactly to a height: v = √(2gh).</summary>
    float StartSpeed(float height) => MathF.Sqrt(2 * height * Gravity);

    void Land()
    {
        jumpLevel = 0;
        isGrounded = true;
        look.LocalAngle = 0;
        Squash(new(1.25f, 0.75f, 1));
        Sound.Play(Sounds.Land, volume: 0.4f);
    }

    /// <summary>Changes the fruit's shape for a moment.</summary>
    void Squash(Vector3 scale)
    {
        look.StopTweens();
        look.LocalScale = scale;
        look.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
    }

    protected override void OnContactStart(Contact contact)
    {
        var isObstacle = contact.OtherNode.Tag == "zhangai";
        if (!isObstacle || !game.IsPlaying) return;
        look.FindChild("Face")!.SetPicture(Props.DizzyFace);
        this.ShowBurst(look: BurstLook.Puff);
        game.GameOver();
    }
}
