namespace Whale.TapGames.BrickBreaker;

/// <summary>The ball. It rides on the paddle, flies, and breaks the bricks that it hits.</summary>
public sealed class dzkBall_script : Component
{
    const float SlowestOffWalls = 5;

    /// <summary>Angle at which a ball leaves the outer end of the paddle, in degrees from vertical.</summary>
    const float WidestAngle = 60;

    /// <summary>Semitones of a pentatonic scale, in which all notes sound good together.</summary>
    static readonly int[] Scale = [0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24];

    const float maxSpeed = 15;

    /// <summary>
    /// Smallest and largest launch angle of the ball, in degrees from vertical. The ball never starts straight up, so that the child has to
    /// move the paddle to catch it.
    /// </summary>
    static readonly (float Least, float Most) Slant = (10, 20);

    public float ballInitialVelocity = 10;
    public float speedIncrement = 0.1f;
    public Label txtScore;

    SoundSource audioSource = null!;
    Body2D rb2D = null!;
    dzkPaddle_script? paddle;
    bool isAimed, ballInPlay;

    /// <summary>Number of bricks hit since the ball left the paddle. Each hit sounds higher than the previous one.</summary>
    int streak;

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
        (rb2D.Type, rb2D.GravityScale, rb2D.IsContinuous) = (BodyType.Kinematic, 0, true);
    }

    protected override void OnStart() => paddle = Node.GetInParents<dzkPaddle_script>();

    protected override void OnUpdate()
    {
        if (!ballInPlay) Wait();
        else if (rb2D.Velocity.Length() > maxSpeed) SetSpeed(maxSpeed);
    }

    /// <summary>Launches the ball when the child releases the arrow button or lifts the finger.</summary>
    void Wait()
    {
        var isHeld = World.Pointer.IsHeldInWorld || paddle && paddle.Direction != 0;
        if (isAimed && !isHeld) LaunchBall();
        isAimed |= isHeld;
    }

    void LaunchBall()
    {
        Node.SetParent(null);
        ballInPlay = true;
        var direction = Random.Chance(0.5f) ? 1 : -1;
        (rb2D.Type, rb2D.Velocity) = (BodyType.Dynamic, Angles.Direction(90 + direction * Random.Range(Slant.Least, Slant.Most)) * ballInitialVelocity);
        PlayCollisionSound(Sounds.Hit);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!ballInPlay) return;
        switch (contact.OtherNode.Tag)
        {
            case "Brick": HitBrick(contact.OtherNode); break;
            case "Player": HitPaddle(contact.Mine.Bounds, contact.Other.Bounds); break;
            case "qiang": HitWall(); break;
        }
    }

    void HitBrick(Node brick)
    {
        PlayCollisionSound(Sounds.Place, Scale[Math.Min(streak++, Scale.Length - 1)]);
        totalScore += brick.Get<dzkBrick_script>()?.score ?? 0;
        Burst.ShowAt(World.SceneRoot, brick.Position, BurstLook.Sparkle, brick.Get<Picture>()?.Tint);
        brick.Destroy();
        IncreaseSpeed();
        BrickHit.Raise();
    }

    /// <summary>Bounces the ball off the paddle, at a flatter angle near the ends.</summary>
    void HitPaddle(Bounds ball, Bounds paddle)
    {
        streak = 0;
        PlayCollisionSound(Sounds.Hit);
        var aside = Math.Clamp((ball.Center.X - paddle.Center.X) / (paddle.Size.X / 2), -1, 1);
        Node.Position2D = new(ball.Center.X, MathF.Max(ball.Center.Y, paddle.Max.Y + ball.Size.Y / 2));
        rb2D.Velocity = Angles.Direction(90 - aside * WidestAngle) * rb2D.Velocity.Length();
        IncreaseSpeed();
    }

    void HitWall()
    {
        PlayCollisionSound(Sounds.Hit);
        if (rb2D.Velocity.Length() < SlowestOffWalls) SetSpeed(SlowestOffWalls);
    }

    void IncreaseSpeed() => SetSpeed(MathF.Min(rb2D.Velocity.Length() + speedIncrement, maxSpeed));

    void SetSpeed(float speed)
    {
        if (rb2D.Velocity != Vector2.Zero) rb2D.Velocity = Vector2.Normalize(rb2D.Velocity) * speed;
    }

    /// <summary>Plays the sound of a collision, unless the previous one can still be heard.</summary>
    void PlayCollisionSound(SoundClip clip, int semitones = 0)
    {
        if (audioSource.IsPlaying) return;
        (audioSource.Clip, audioSource.Pitch) = (clip, MathF.Pow(2, semitones / 12f));
        audioSource.Play();
    }
}
