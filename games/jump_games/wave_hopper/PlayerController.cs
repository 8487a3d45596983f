namespace Whale.Jumps.WaveHopper;

/// <summary>The animal. It hops down the staircase by itself. A tap changes the direction of the next hop.</summary>
public sealed class PlayerController : Component
{
    /// <summary>Each hop is this many seconds shorter than the previous one.</summary>
    const float JumpTimeDecrease = 0.007f;

    /// <summary>Fraction of a hop's duration before the animal takes off.</summary>
    const float RestFraction = 0.25f;

    /// <summary>Height of a hop by one row.</summary>
    const float HopHeight = 0.6f;

    /// <summary>Height of a hop by two rows, from a spring.</summary>
    const float LeapHeight = 1.5f;

    /// <summary>At the start of a round, the animal falls from this height.</summary>
    const float DropHeight = 4.5f;

    /// <summary>The tip of the arrow is this far beyond the middle of the next cube.</summary>
    const float ArrowOvershoot = 0.08f;

    /// <summary>Offset from the centre of a cube to the animal on it.</summary>
    static readonly Vector2 CubeToAnimal = TheTerrian.CenterToTop + new Vector2(0, 0.3f);

    /// <summary>
    /// Seconds per hop at the start of a round. The animal then hops faster and faster. Below 0.8, a child can hardly react in time.
    /// </summary>
    public float maxJumpTime = 1.5f;

    /// <summary>Shortest duration of a hop, in seconds.</summary>
    public float minJumpTime = 0.5f;

    public SpawnCubes spawner;

    /// <summary>The animal's picture.</summary>
    public Picture theBallSprite;

    /// <summary>Marks the cube on which the animal sits or is about to land.</summary>
    public Picture mark;

    /// <summary>An arrow from the animal's cube to the position where the next hop ends.</summary>
    public Picture arrow;

    /// <summary>Cell of the animal. During a hop, this is the cell where it will land.</summary>
    Cell cell;

    /// <summary>Direction of the next hop: -1 for left and 1 for right.</summary>
    int direction;

    /// <summary>The next hop goes down by this many rows.</summary>
    int leap;

    /// <summary>Seconds per hop.</summary>
    float jumpTime;

    public Action PlayerDied { get; set; } = () => { };

    /// <summary>Cell in which the next hop ends. During a hop, this is the hop after it.</summary>
    public Cell Next => cell + new Cell(direction * leap, -leap);

    /// <summary>Node of the animal's picture. It moves up and down during a hop, while its parent moves from cube to cube.</summary>
    Node Look => theBallSprite.Node;

    /// <summary>Puts the animal above the first row, off-screen.</summary>
    public void ResetPlayer()
    {
        Stop();
        direction = -1;
        leap = 1;
        jumpTime = maxJumpTime;
        cell = new(1, 0);
        Node.Position2D = SpawnCubes.PositionOf(cell) + CubeToAnimal;
        Look.LocalPosition2D = new(0, DropHeight);
        Look.LocalAngle = 0;
        Look.UniformScale = 1;
        theBallSprite.Order = SpawnCubes.OrderOf(cell) + 1;
        mark.Node.Hide();
    }

    public void Begin()
    {
        IsEnabled = true;
        ShowDirection();
        Run(HopOn());
    }

    /// <summary>Stops the animal where it is, even during a hop.</summary>
    public void Stop()
    {
        StopCoroutines();
        this.StopTweens();
        Look.StopTweens();
        IsEnabled = false;
    }

    // ---- Steering ----

    protected override void OnUpdate()
    {
        var newDirection = ChosenDirection();
        if (newDirection == direction) return;
        direction = newDirection;
        // Many children tap twice, or again before they see that the arrow has turned. The second tap would turn it back. After half a hop,
        // taps count again, so that the child can turn before each hop.
        spawner.game.ExpectLateTaps(jumpTime / 2);
        Sound.Play(Sounds.Turn);
        mark.PunchScale();
        ShowDirection();
    }

    int ChosenDirection()
    {
        if (World.Pointer.WasTapOrSpacePressed && !spawner.game.IsTapLate) return -direction;
        if (Input.WasPressed(Key.Left)) return -1;
        if (Input.WasPressed(Key.Right)) return 1;
        return direction;
    }

    /// <summary>Shows the mark on the animal's cube, and the arrow to the next one. There is no mark in a hole or on a cactus.</summary>
    void ShowDirection()
    {
        var cubeCenter = SpawnCubes.PositionOf(cell);
        mark.Node.IsActive = spawner.CubeAt(cell) is { IsDeadly: false };
        mark.Node.Position2D = cubeCenter + TheTerrian.CenterToTop;
        mark.Order = SpawnCubes.OrderOf(cell) + 1;

        arrow.Art = Props.Arrows[leap - 1];
        arrow.Size = arrow.Art.Size / 100; // 100 points of the picture are one unit
        arrow.Order = SpawnCubes.OrderOf(Next) + 1;
        var offsetToNext = SpawnCubes.PositionOf(Next) - cubeCenter;
        var arrowCenterToNextCube = arrow.Size.X / 2 - ArrowOvershoot;
        // The arrow is a child of the mark, so its position is relative to the animal's cube.
        arrow.Node.LocalPosition2D = offsetToNext - Vector2.Normalize(offsetToNext) * arrowCenterToNextCube;
        arrow.Node.LocalAngle = Angles.FromDirection(offsetToNext);
    }

    // ---- Hopping ----

    /// <summary>Drops the animal onto the first cube, and lets it hop until it hits a cactus or falls into a hole.</summary>
    IEnumerator<Wait> HopOn()
    {
        yield return Look.MoveToLocal(default, 0.6f).Ease(Ease.In);
        Sound.Play(Sounds.Land);
        while (true)
        {
            var restSeconds = jumpTime * RestFraction;
            Look.ScaleTo(new Vector3(1.15f, 0.8f, 1), restSeconds);
            yield return Wait.Seconds(restSeconds);

            var height = leap == 1 ? HopHeight : LeapHeight;
            // The rest and the flight together take jumpTime for each row.
            var flySeconds = jumpTime * (leap - RestFraction);
            var hopDirection = direction;
            cell = Next;
            var cube = spawner.CubeAt(cell);
            leap = cube ? cube.Leap : 1;
            // From now on, a tap changes the direction of the hop after this one.
            ShowDirection();
            yield return Fly(height, flySeconds);

            if (!cube || cube.IsDeadly)
            {
                Die(hopDirection);
                yield break;
            }
            Land(cube);
        }
    }

    /// <summary>Moves the animal to its new cell in an arc.</summary>
    Tween Fly(float height, float seconds)
    {
        theBallSprite.Order = SpawnCubes.OrderOf(cell) + 1;
        Look.ScaleTo(new Vector3(0.9f, 1.1f, 1), 0.1f).ThenStart(Look.ScaleTo(1, 0.2f));
        Look.Animate(from: 0, to: 1, seconds, MoveAlongArc).Ease(Ease.Linear);
        return this.MoveToLocal(SpawnCubes.PositionOf(cell) + CubeToAnimal, seconds).Ease(Ease.Linear);

        // A parabola that reaches its full height in the middle of the hop.
        void MoveAlongArc(float progress) => Look.LocalPosition2D = new(0, 4 * height * progress * (1 - progress));
    }

    void Land(TheTerrian cube)
    {
        cube.ChangeColor();
        ScoreManager.Instance!.AddScore(1);
        spawner.ExtendBelow(SpawnCubes.RowOf(cell));
        jumpTime = MathF.Max(minJumpTime, jumpTime - JumpTimeDecrease);
        var isOnSpring = cube.Item == CubeItem.Spring;
        Sound.Play(isOnSpring ? Sounds.Spring : Sounds.Jump, volume: 0.7f);
        if (cube.Item == CubeItem.Star) TakeStar(cube);
    }

    /// <summary>Takes the star from a cube, which fills all holes.</summary>
    void TakeStar(TheTerrian cube)
    {
        cube.TakeItem();
        spawner.Refill();
        Sound.Play(Sounds.Heal);
    }

    /// <summary>
    /// Lets the animal fall off the screen: in front of the cubes if it hit a cactus, and behind them if it fell into a hole.
    /// </summary>
    /// <param name="hopDirection">Direction of the last hop. A tap may already have changed the direction of the next one.</param>
    void Die(int hopDirection)
    {
        IsEnabled = false;
        Look.TurnBy(hopDirection * -200, 1);
        var isAtCactus = spawner.CubeAt(cell) is { Item: CubeItem.Cactus };
        if (isAtCactus)
        {
            theBallSprite.Order = int.MaxValue;
            Sound.Play(Sounds.Hit);
            var bounceOffset = new Vector2(-hopDirection * 0.75f, 0.4f);
            Look.MoveBy(bounceOffset, 0.2f).Ease(Ease.Out).Then(Fall);
        }
        else
        {
            theBallSprite.Order = SpawnCubes.OrderOf(cell) - 1;
            Sound.Play(Sounds.Whoosh);
            Fall();
        }
    }

    /// <summary>Ends the round, and lets the animal fall off the screen.</summary>
    void Fall()
    {
        PlayerDied();
        Look.MoveBy(new(0, -7), 0.9f).Ease(Ease.In);
    }
}
