namespace Whale.Shooters.CannonMonsters;

/// <summary>A monster that flies in a fixed pattern until it has eaten enough sweets.</summary>
public sealed class FbdMonsterController : Component
{
    // Vertical range in which monsters fly at random. It is below the labels, which would hide them.
    const float MinY = -0.4f;
    const float MaxY = 2.8f;

    /// <summary>
    /// A monster's circular path has its centre at most this far from the middle of the screen, so that the cannon can hit the monster.
    /// </summary>
    const float MaxCircleCenterX = 4;

    /// <summary>The kinds of monsters, in the order in which levels introduce them.</summary>
    public static readonly Template[] Kinds =
    [
        Kind(0, width: 1.7f, moveSpeed: 1),
        Kind(1, width: 1.6f),
        Kind(2, width: 1.6f),
        Kind(3, width: 2.1f, health: 2),
    ];

    public required Art happyLook;

    /// <summary>Number of sweets that the monster still wants to eat.</summary>
    public required int health;

    /// <summary>Units per second.</summary>
    public required float moveSpeed;

    MovementPattern movementPattern;

    /// <summary>Position at which the monster appeared. It is the middle of a zigzag path, and the centre of a circular one.</summary>
    Vector2 start;

    /// <summary>-1 or 1 for each axis. On a circular path, X is 1 if the monster flies counter-clockwise.</summary>
    Vector2 direction = Vector2.One;

    float speedMultiplier;

    /// <summary>Position on a circular path, in radians.</summary>
    float circleAngle;

    /// <summary>Time at which the monster changes its direction next, if it flies at random.</summary>
    double changeDirectionTime;

    FbdLevelManager LevelManager => Node.GetInParents<FbdLevelManager>()!;

    /// <param name="number">Index in <see cref="Props.Monsters"/>.</param>
    public static Template Kind(int number, float width, int health = 1, float moveSpeed = 2) => new("Monster", node =>
    {
        var (hungry, happy) = Props.Monsters[number];
        node.AddPicture(hungry, width).With(new CircleCollider { Radius = width * 0.45f, IsTrigger = true });
        node.Add(new FbdMonsterController { happyLook = happy, health = health, moveSpeed = moveSpeed });
    });

    /// <param name="initialDirection">-1 to begin to the left, 1 to the right.</param>
    public void Initialize(int initialDirection, float speedMultiplier, MovementPattern pattern)
    {
        direction.X = initialDirection;
        this.speedMultiplier = speedMultiplier;
        movementPattern = pattern;
        start = Node.Position2D;
        if (pattern == MovementPattern.Circular) start.X = Math.Clamp(start.X, -MaxCircleCenterX, MaxCircleCenterX);
        Node.UniformScale = 0;
        this.ScaleTo(1, 0.5f).Ease(Ease.OutBack);
    }

    protected override void OnUpdate()
    {
        var scaledSeconds = speedMultiplier * Time.Delta;
        if (movementPattern == MovementPattern.Circular) FlyInCircle(scaledSeconds);
        else Fly(scaledSeconds);
        // Mirroring only turns the pupils, because the monsters face the child. On a circular path, the direction never changes.
        Node.Get<Picture>()!.IsMirrored = direction.X < 0;
    }

    /// <param name="scaledSeconds">Duration of the frame, multiplied by the speed of the level.</param>
    void FlyInCircle(float scaledSeconds)
    {
        circleAngle += direction.X * LevelManager.circleSpeed * scaledSeconds;
        var position = start + new Vector2(MathF.Cos(circleAngle), MathF.Sin(circleAngle)) * LevelManager.circleRadius;
        Node.Position2D = position;
    }

    /// <param name="scaledSeconds">Duration of the frame, multiplied by the speed of the level.</param>
    void Fly(float scaledSeconds)
    {
        if (movementPattern == MovementPattern.Random && Time.Now >= changeDirectionTime) ChangeDirection();
        var position = Node.Position2D;
        position.X += direction.X * moveSpeed * scaledSeconds;
        Bounce(ref position.X, ref direction.X, LevelManager.minX, LevelManager.maxX);
        if (movementPattern == MovementPattern.Zigzag)
        {
            var amplitude = LevelManager.verticalMovementDistance;
            position.Y += direction.Y * LevelManager.verticalMovementSpeed * scaledSeconds;
            Bounce(ref position.Y, ref direction.Y, start.Y - amplitude, start.Y + amplitude);
        }
        else if (movementPattern == MovementPattern.Random)
        {
            position.Y += direction.Y * moveSpeed / 2 * scaledSeconds;
            Bounce(ref position.Y, ref direction.Y, MinY, MaxY);
        }
        Node.Position2D = position;
    }

    void ChangeDirection()
    {
        direction.X = Random.Pick([-1, 1]);
        direction.Y = Random.Pick([-1, 1]);
        changeDirectionTime = Time.Now + Random.Range(LevelManager.minChangeTime, LevelManager.maxChangeTime);
    }

    /// <summary>Turns the monster back on one axis if it has reached an edge, and keeps it between both edges.</summary>
    static void Bounce(ref float position, ref float direction, float min, float max)
    {
        if (position <= min) direction = 1;
        else if (position >= max) direction = -1;
        position = Math.Clamp(position, min, max);
    }

    /// <summary>Lets the monster eat a sweet.</summary>
    public void TakeDamage()
    {
        Sound.Play(Sounds.Eat);
        health--;
        if (health > 0) this.PunchScale(1.3f);
        else DestroyMonster();
    }

    /// <summary>Shows that the monster is happy, and lets it float away.</summary>
    void DestroyMonster()
    {
        Node.Get<Collider>()!.IsEnabled = false;
        IsEnabled = false;
        this.SetPicture(happyLook);
        this.StopTweens();
        this.ScaleTo(1.35f, 0.3f).Ease(Ease.OutBack)
            .ThenStart(this.ScaleTo(0, 0.35f).Ease(Ease.In))
            .Then(Node.Destroy);
        this.MoveBy(new(0, 1.2f), 0.65f);
        LevelManager.MonsterDestroyed(this);
    }
}
