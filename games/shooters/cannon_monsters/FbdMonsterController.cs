namespace Whale.Shooters.CannonMonsters;

/// <summary>A monster that flies in a fixed pattern until it has eaten enough sweets.</summary>
public sealed class FbdMonsterController : Component
{
    const float MinX = -7.8f, MaxX = 7.8f, MinY = -0.4f, MaxY = 3.7f;

    /// <summary>Amplitude of a monster's zigzag path, and radius of its circular path, in units.</summary>
    const float Reach = 1;

    /// <summary>Angular speed on a circular path, in radians per second.</summary>
    const float CircleSpeed = 0.5f;

    /// <summary>
    /// A monster's circular path has its centre at most this far from the middle of the screen, so that the cannon can hit the monster.
    /// </summary>
    const float CircleMaxX = 4;

    /// <summary>The kinds of monsters, in the order in which levels introduce them.</summary>
    public static readonly Template[] Kinds = [Kind(0, 1.7f, moveSpeed: 1), Kind(1, 1.6f), Kind(2, 1.6f), Kind(3, 2.1f, health: 2)];

    public required Art happyLook;
    public required int health;

    /// <summary>Units per second.</summary>
    public required float moveSpeed;

    MovementPattern movementPattern;
    Vector2 start;
    Vector2 direction = Vector2.One;
    float speedMultiplier, circleAngle;
    double changeDirectionTime;

    static Template Kind(int number, float width, int health = 1, float moveSpeed = 2) => new("Monster", node =>
    {
        var (hungry, happy) = Props.Monsters[number];
        node.AddPicture(hungry, width).With(new CircleCollider { Radius = width * 0.45f, IsTrigger = true });
        node.Add(new FbdMonsterController { happyLook = happy, health = health, moveSpeed = moveSpeed });
    });

    public void Initialize(int initialDirection, float speedMultiplier, MovementPattern pattern)
    {
        (direction.X, this.speedMultiplier, movementPattern, start) = (initialDirection, speedMultiplier, pattern, Node.Position2D);
        if (pattern == MovementPattern.Circular) start.X = Math.Clamp(start.X, -CircleMaxX, CircleMaxX);
        Node.UniformScale = 0;
        this.ScaleTo(1, 0.5f).Ease(Ease.OutBack);
    }

    protected override void OnUpdate()
    {
        var step = speedMultiplier * Time.Delta;
        Node.Position2D = movementPattern == MovementPattern.Circular ? Circle(step) : Fly(Node.Position2D, step);
        Node.Get<Picture>()!.IsMirrored = direction.X < 0;
    }

    Vector2 Circle(float step)
    {
        circleAngle += direction.X * CircleSpeed * step;
        var position = start + new Vector2(MathF.Cos(circleAngle), MathF.Sin(circleAngle)) * Reach;
        if (position.X is < MinX or > MaxX) direction.X = -direction.X;
        return position;
    }

    Vector2 Fly(Vector2 position, float step)
    {
        if (movementPattern == MovementPattern.Random && Time.Now >= changeDirectionTime)
        {
            direction = new(Random.Pick([-1, 1]), Random.Pick([-1, 1]));
            changeDirectionTime = Time.Now + Random.Range(1f, 3);
        }
        position.X = Bounce(position.X + direction.X * moveSpeed * step, MinX, MaxX, ref direction.X);
        return movementPattern switch
        {
            MovementPattern.Zigzag => position with { Y = Bounce(position.Y + direction.Y * step, start.Y - Reach, start.Y + Reach, ref direction.Y) },
            MovementPattern.Random => position with { Y = Bounce(position.Y + direction.Y * moveSpeed / 2 * step, MinY, MaxY, ref direction.Y) },
            _ => position,
        };
    }

    static float Bounce(float x, float min, float max, ref float direction)
    {
        if (x <= min) direction = 1;
        else if (x >= max) direction = -1;
        return Math.Clamp(x, min, max);
    }

    public void TakeDamage()
    {
        Sound.Play(Sounds.Eat);
        if (--health > 0) this.PunchScale(1.3f);
        else DestroyMonster();
    }

    /// <summary>Shows that the monster is happy, and lets it float away.</summary>
    void DestroyMonster()
    {
        IsEnabled = Node.Get<Collider>()!.IsEnabled = false;
        this.SetPicture(happyLook);
        this.StopTweens();
        this.ScaleTo(1.35f, 0.3f).Ease(Ease.OutBack).Then(this.ScaleTo(0, 0.35f).Ease(Ease.In)).Then(Node.Destroy);
        this.MoveBy(new(0, 1.2f), 0.65f);
        Node.GetInParents<FbdLevelManager>()!.MonsterDestroyed(this);
    }
}
