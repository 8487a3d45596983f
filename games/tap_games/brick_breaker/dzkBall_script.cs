namespace Whale.TapGames.BrickBreaker;

/// <summary>The ball. It rides on the paddle, flies, and breaks the bricks that it hits.</summary>
public sealed class dzkBall_script : Component
{
    // Tags of the objects that the ball hits.
    public const string BrickTag = "Brick";
    public const string PaddleTag = "Player";
    public const string WallTag = "qiang"; // Chinese for "wall"

    /// <summary>A ball that hits a wall gets at least this fast, in units per second, unless it was launched at a lower speed.</summary>
    const float MinSpeedAfterWall = 5;

    /// <summary>Angle at which a ball leaves the outer end of the paddle, in degrees from vertical.</summary>
    const float MaxPaddleAngle = 60;

    /// <summary>Semitones of a pentatonic scale, in which all notes sound good together.</summary>
    static readonly int[] Scale = [0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24];

    /// <summary>Seconds for which a new ball lies on the paddle.</summary>
    public float autoLaunchDelay = 0.1f;

    /// <summary>Launch speed of the ball, in units per second.</summary>
    public float ballInitialVelocity = 10;

    /// <summary>Increase in speed with each brick and each hit on the paddle, in units per second.</summary>
    public float speedIncrement = 0.1f;

    /// <summary>Units per second.</summary>
    public float maxSpeed = 15;

    public Label txtScore;

    SoundSource audioSource = null!;
    Body2D rb2D = null!;

    /// <summary>Speed of the ball before its next collision, in units per second.</summary>
    float speedBeforeCollision;

    /// <summary>Whether the ball has left the paddle.</summary>
    bool ballInPlay;

    /// <summary>Number of bricks hit since the ball left the paddle. Each hit sounds higher than the previous one.</summary>
    int streak;

    /// <summary>Points that the ball has scored. Setting them also updates <see cref="txtScore"/>.</summary>
    public int totalScore
    {
        get;
        set
        {
            field = value;
            txtScore.Text = $"{value:000000}";
        }
    }

    public Signal BrickHit { get; } = new();

    protected override void OnCreate()
    {
        audioSource = Node.GetOrAdd<SoundSource>();
        rb2D = Node.GetOrAdd<Body2D>();
        rb2D.Type = BodyType.Kinematic;
        rb2D.GravityScale = 0;
        rb2D.IsContinuous = true;
    }

    protected override void OnStart() => After(autoLaunchDelay, LaunchBall);

    protected override void OnUpdate()
    {
        if (ballInPlay && rb2D.Velocity.Length() > maxSpeed) SetSpeed(maxSpeed);
        speedBeforeCollision = rb2D.Velocity.Length();
    }

    /// <summary>Lets the ball fly straight up.</summary>
    void LaunchBall()
    {
        Node.SetParent(null); // The ball no longer moves with the paddle.
        ballInPlay = true;
        rb2D.Type = BodyType.Dynamic;
        rb2D.Velocity = Vector2.UnitY; // SetSpeed keeps this direction.
        SetSpeed(ballInitialVelocity);
        PlayCollisionSound(Sounds.Hit);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!ballInPlay) return;
        // A collision changes only the ball's direction. Otherwise, a paddle that runs into the ball would push it to its maximum speed,
        // and no child could catch it.
        SetSpeed(speedBeforeCollision);
        switch (contact.OtherNode.Tag)
        {
            case BrickTag: HitBrick(contact.OtherNode); break;
            case PaddleTag: HitPaddle(contact.OwnCollider.Bounds, contact.Other.Bounds); break;
            case WallTag: HitWall(); break;
        }
    }

    void HitBrick(Node brick)
    {
        var note = Math.Min(streak, Scale.Length - 1);
        PlayCollisionSound(Sounds.Place, Scale[note]);
        streak++;
        totalScore += brick.Get<dzkBrick_script>()?.score ?? 0;
        Burst.ShowAt(World.SceneRoot, brick.Position, BurstLook.Sparkle, brick.Get<Picture>()?.Tint);
        brick.Destroy();
        IncreaseSpeed();
        BrickHit.Raise();
    }

    /// <summary>Bounces the ball off the paddle, at a flatter angle near the ends.</summary>
    void HitPaddle(Bounds ballBounds, Bounds paddleBounds)
    {
        streak = 0;
        PlayCollisionSound(Sounds.Hit);

        // If the ball has sunk into the paddle or hit its side, this puts the ball on top of the paddle.
        var yOnPaddle = paddleBounds.Max.Y + ballBounds.Size.Y / 2;
        Node.Position2D = new(ballBounds.Center.X, MathF.Max(ballBounds.Center.Y, yOnPaddle));

        // From -1 at the left end of the paddle to 1 at the right end.
        var offsetFromMiddle = ballBounds.Center.X - paddleBounds.Center.X;
        var hitPosition = Math.Clamp(offsetFromMiddle / (paddleBounds.Size.X / 2), -1, 1);
        rb2D.Velocity = Angles.Direction(90 - hitPosition * MaxPaddleAngle) * rb2D.Velocity.Length();
        IncreaseSpeed();
    }

    void HitWall()
    {
        PlayCollisionSound(Sounds.Hit);
        var minSpeed = MathF.Min(MinSpeedAfterWall, ballInitialVelocity);
        if (rb2D.Velocity.Length() < minSpeed) SetSpeed(minSpeed);
    }

    void IncreaseSpeed() => SetSpeed(MathF.Min(rb2D.Velocity.Length() + speedIncrement, maxSpeed));

    void SetSpeed(float speed)
    {
        if (rb2D.Velocity != Vector2.Zero) rb2D.Velocity = Vector2.Normalize(rb2D.Velocity) * speed;
        speedBeforeCollision = speed;
    }

    /// <summary>Plays the sound of a collision, unless the previous one can still be heard.</summary>
    void PlayCollisionSound(SoundClip clip, int semitones = 0)
    {
        if (audioSource.IsPlaying) return;
        audioSource.Clip = clip;
        audioSource.Pitch = MathF.Pow(2, semitones / 12f);
        audioSource.Play();
    }
}
