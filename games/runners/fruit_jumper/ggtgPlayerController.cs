namespace Whale.Runners.FruitJumper;

/// <summary>Makes the fruit jump when the child taps anywhere. A second tap in the air makes the fruit jump higher.</summary>
public sealed class ggtgPlayerController : Component
{
    const int maxJumpLevel = 2;

    /// <summary>The fruit has landed when its lower edge is this close to the tree stump.</summary>
    const float groundCheckRadius = 0.2f;

    static readonly Vector2 groundCheck = new(0, -0.5f);

    /// <summary>Height in units above the point where the jump starts.</summary>
    const float jumpHeight = 2.3f, doubleJumpHeight = 4;

    /// <summary>Rotation speed in the air, in degrees per second.</summary>
    const float rotationSpeed = 360;

    /// <summary>Multiplier for gravity. With a higher value, the fruit could land before an obstacle has passed.</summary>
    const float gravityScale = 2.2f;

    public ggtgGameManager game;
    public Node look;

    int jumpLevel;
    bool isGrounded;

    /// <summary>Whether the fruit has just jumped and is still rising fast.</summary>
    public bool IsTakingOff => Body.Velocity.Y > 7;

    Body2D Body => Node.Get<Body2D>()!;

    protected override void OnStart() => Body.GravityScale = gravityScale;

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        if (Input.WasPointerPressed || Input.FurtherFingers.Any(finger => finger.WasPressed) || Input.WasPressed(Key.Space) || Input.WasPressed(Key.Up)) Jump();
        if (!isGrounded && Body.Velocity.Y <= 0.1f && IsOnPlatform()) Land();
        if (!isGrounded) look.LocalAngle += (Body.Velocity.Y > 0 ? 1 : -1) * rotationSpeed * Time.Delta;
    }

    bool IsOnPlatform() => World.Physics2D.OverlapCircle(Node.Position2D + groundCheck, groundCheckRadius).Contains(game.platform);

    public void Jump()
    {
        if (jumpLevel == maxJumpLevel) return;
        var height = jumpLevel == 0 ? jumpHeight : doubleJumpHeight;
        Body.Velocity = new(0, MathF.Sqrt(2 * height * -World.Physics2D.Gravity.Y * gravityScale));
        Sound.Play(jumpLevel == 0 ? Sounds.Jump : Sounds.Whoosh, 0.5f);
        Burst.ShowAt(game.Node, Node.Position + new Vector3(groundCheck, 0), BurstLook.Puff, width: 2.5f);
        Squash(new(0.8f, 1.25f, 1));
        jumpLevel++;
        isGrounded = false;
    }

    void Land()
    {
        (jumpLevel, isGrounded, look.LocalAngle) = (0, true, 0);
        Squash(new(1.25f, 0.75f, 1));
        Sound.Play(Sounds.Land, 0.4f);
    }

    void Squash(Vector3 shape)
    {
        look.StopTweens();
        look.LocalScale = shape;
        look.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Tag != "zhangai" || !game.IsPlaying) return;
        look.FindChild("Face")!.SetPicture(Props.Dizzy);
        this.ShowBurst(look: BurstLook.Puff);
        game.GameOver();
    }
}
