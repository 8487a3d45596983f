namespace Whale.Jumps.FallingFloors;

/// <summary>The panda. It walks on the platforms, and glides down from one to the next.</summary>
public sealed class NsPlayer : Component
{
    public const float Height = 1.6f;

    /// <summary>Vertical position of the spikes. The round ends when the panda touches them.</summary>
    public const float Top = 5;

    /// <summary>The round ends when the panda falls below this vertical position.</summary>
    const float Bottom = -6;

    /// <summary>Smallest distance between the panda and the edge of the screen.</summary>
    const float SideMargin = 0.4f;

    /// <summary>A panda that is thrown up by a bouncy platform stays at least this far below the spikes.</summary>
    const float SpikeMargin = 0.4f;

    /// <summary>
    /// A panda that waits for the next platform to appear stops at this distance from the middle of its platform. Any further out, it could
    /// walk over the edge in a single physics step.
    /// </summary>
    const float WaitingDistance = NsPlatform.Width / 2 - 0.1f;

    /// <summary>Seconds that the umbrella takes to open or close.</summary>
    const float UmbrellaSeconds = 0.15f;

    /// <summary>Horizontal speed in units per second.</summary>
    public float moveSpeed = 5;

    /// <summary>Horizontal speed in the air, as a fraction of <see cref="moveSpeed"/>.</summary>
    public float airControlFactor = 0.7f;

    /// <summary>Units per second squared.</summary>
    public float gravity = 20;

    /// <summary>Units per second.</summary>
    public float maxFallSpeed = 15;

    public NsPlatformGenerator platforms;
    public Figure figure;
    public Node umbrella;
    public Button leftButton, rightButton;

    /// <summary>The platform on which the panda stands, or null.</summary>
    Body2D? ground;

    /// <summary>The latest platform that the panda has reached. It stays the same while the panda bounces there.</summary>
    Body2D? lastGround;

    /// <summary>
    /// Direction of the arrow button that the panda ignores, because it was already held when the panda reached the platform. Otherwise,
    /// the panda would walk over the edge before a slow child has seen the landing and released the button. 0 if no button is ignored.
    /// </summary>
    float ignoredArrow;

    /// <summary>Time from which the ignored button moves the panda again.</summary>
    double ignoringEnd;

    /// <summary>
    /// Direction from the panda to the platform whose end it touches, or 0. The panda keeps walking in this direction after the child has
    /// released the button. Otherwise, short taps could hardly lead a bouncing panda under the platform, because it is low enough only for
    /// moments.
    /// </summary>
    float pushDirection;

    public Action Died { get; set; } = () => { };

    Body2D Body => Node.Get<Body2D>()!;

    /// <summary>Returns the arrow button that leads to a platform.</summary>
    public Button ArrowTo(NsPlatform platform)
    {
        // Until the panda has reached the edge of its own platform, the direction must not change.
        var ownPlatform = lastGround ? lastGround.Node.Get<NsPlatform>() : null;
        var startX = ownPlatform ? ownPlatform.MeanX : Node.Position2D.X;
        return platform.MeanX < startX ? leftButton : rightButton;
    }

    protected override void OnCreate()
    {
        var worldGravity = -World.Physics2D.Gravity.Y;
        Body.GravityScale = gravity / worldGravity;
        ResetPlayer();
    }

    /// <summary>Puts the panda in the middle of the screen, where it waits for the start.</summary>
    public void ResetPlayer()
    {
        figure.GetUp();
        this.StopTweens();
        Freeze();
        Node.Position2D = default;
    }

    public void Begin()
    {
        IsEnabled = true;
        Body.Type = BodyType.Dynamic;
    }

    // ---- Walking and gliding ----

    protected override void OnFixedUpdate()
    {
        var heldArrow = Steering.ByButtons(leftButton, rightButton);
        var hasReachedPlatform = ground && ground != lastGround;
        if (hasReachedPlatform)
        {
            lastGround = ground;
            ignoredArrow = heldArrow;
            ignoringEnd = Time.Now + Game.SlowestReaction;
        }
        // When the child releases the ignored arrow or presses the other one, no arrow is ignored any more.
        var hasArrowChanged = heldArrow != ignoredArrow;
        if (hasArrowChanged || Time.Now >= ignoringEnd) ignoredArrow = 0;

        // If no arrow is held, the panda walks towards the child's finger.
        var isArrowIgnored = ignoredArrow != 0;
        var direction = isArrowIgnored ? 0 : Steering.Sideways(this, leftButton, rightButton);
        if (direction == 0) direction = pushDirection;
        if (IsLeavingTooEarly(direction)) direction = 0;

        var walkSpeed = direction * moveSpeed * (ground ? 1 : airControlFactor);
        var groundSpeed = ground ? ground.Velocity.X : 0;
        var verticalSpeed = MathF.Max(Body.Velocity.Y, -maxFallSpeed);
        Body.Velocity = new(walkSpeed + groundSpeed, verticalSpeed);
        figure.Walk(direction);
        figure.IsInAir = !ground;

        // The next contacts set them again.
        ground = null;
        pushDirection = 0;
    }

    /// <summary>
    /// Returns whether a step in this direction would take the panda off its platform although the child can't know yet on which side the
    /// next one is.
    /// </summary>
    bool IsLeavingTooEarly(float direction)
    {
        if (direction == 0 || !lastGround) return false;
        // Fast platforms carry the panda up into the spikes before the next one has been visible for long enough.
        var isNearSpikes = Node.Position2D.Y > 0;
        if (isNearSpikes) return false;

        var platform = lastGround.Node;
        var offset = Node.Position2D - platform.Position2D;
        var isAbovePlatform = offset.Y > 0;
        var isAtEdge = offset.X * MathF.Sign(direction) > WaitingDistance;
        return isAbovePlatform && isAtEdge && !platforms.HasShownPlatformBelow(platform);
    }

    // In the first step of a contact, only this method is called, and not OnContact.
    protected override void OnContactStart(Contact contact) => OnContact(contact);

    protected override void OnContact(Contact contact)
    {
        var isBelow = contact.Normal.Y > 0.5f;
        if (isBelow) ground = contact.Other.Body as Body2D;
        var isBeside = MathF.Abs(contact.Normal.X) > 0.5f;
        if (isBeside) pushDirection = -MathF.Sign(contact.Normal.X);
    }

    protected override void OnUpdate()
    {
        var position = Node.Position2D;
        var maxX = VisibleArea.Window(World).Max.X - SideMargin;
        if (MathF.Abs(position.X) > maxX) Node.Position2D = position with { X = MathF.CopySign(maxX, position.X) };

        var umbrellaDirection = ground ? -1 : 1;
        umbrella.UniformScale = Math.Clamp(umbrella.UniformScale + umbrellaDirection * Time.Delta / UmbrellaSeconds, 0, 1);

        var touchesSpikes = position.Y + Height / 2 >= Top;
        if (touchesSpikes || position.Y < Bottom) Die();
    }

    /// <summary>Throws the panda up, but not as high as the spikes.</summary>
    public void Throw(float speed)
    {
        if (!IsEnabled) return;
        var maxY = Top - Height / 2 - SpikeMargin;
        var maxHeight = MathF.Max(0, maxY - Node.Position2D.Y);
        // At this speed, gravity stops the panda at the maximum height.
        var maxSpeed = MathF.Sqrt(2 * gravity * maxHeight);
        // A panda that falls faster is thrown higher.
        var throwSpeed = speed + MathF.Abs(Body.Velocity.Y) / 2;
        Body.Velocity = new(Body.Velocity.X, MathF.Min(throwSpeed, maxSpeed));
    }

    // ---- The end of a round ----

    public void Die()
    {
        if (!IsEnabled) return;
        Freeze();
        ReturnToView();
        figure.Fall();
        this.ShowBurst(look: BurstLook.Puff);
        this.MoveBy(new(0, -14), 1.2f).Ease(Ease.InBack);
        Died();
    }

    /// <summary>Moves a panda that fell off the screen back up to the lower edge, so that the child sees what happened.</summary>
    void ReturnToView()
    {
        var minY = VisibleArea.Window(World).Min.Y + Height / 2;
        Node.Position2D = Node.Position2D with { Y = MathF.Max(Node.Position2D.Y, minY) };
    }

    /// <summary>Disables input and physics, so that only the game moves the panda.</summary>
    void Freeze()
    {
        IsEnabled = false;
        Body.Type = BodyType.Kinematic;
    }
}
