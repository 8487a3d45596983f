namespace Whale.Jumps.WaveHopper;

/// <summary>The animal. It hops down the staircase by itself. A tap changes the direction of the next hop.</summary>
public sealed class PlayerController : Component
{
    /// <summary>Seconds per hop at the start of a round. The animal then hops faster and faster.</summary>
    const float SlowestJump = 1.5f;

    /// <summary>The first phase of a round ends when a hop takes only this many seconds.</summary>
    const float SteadyJump = 1;

    /// <summary>Shortest duration of a hop, in seconds.</summary>
    const float QuickestJump = 0.5f;

    /// <summary>In the first phase, each hop is this many seconds shorter than the previous one.</summary>
    const float QuickerAtFirst = 0.02f;

    /// <summary>After the first phase, each hop is this many seconds shorter than the previous one.</summary>
    const float QuickerByHop = 0.003f;

    /// <summary>Fraction of a hop's duration before the animal takes off.</summary>
    const float RestFraction = 0.25f;

    /// <summary>Distance from the next cube's middle to the tip of the arrow.</summary>
    const float Overshoot = 0.08f;

    const float HopHeight = 0.6f, LeapHeight = 1.5f, DropHeight = 4.5f;

    /// <summary>Offset from the centre of a cube to the animal on it.</summary>
    static readonly Vector2 Seat = TheTerrian.Top + new Vector2(0, 0.3f);

    public SpawnCubes spawner;
    public Picture theBallSprite;

    /// <summary>Marks the cube on which the animal sits or is about to land.</summary>
    public Picture mark;

    /// <summary>An arrow from the animal's cube to the position where the next hop ends.</summary>
    public Picture arrow;

    Cell cell;
    int direction, leap;
    float jumpTime;

    public Action PlayerDied { get; set; } = () => { };

    Node Ball => theBallSprite.Node;

    /// <summary>Cell in which the next hop ends.</summary>
    public Cell Next => cell + new Cell(direction * leap, -leap);

    /// <summary>Puts the animal above the first row, off-screen.</summary>
    public void ResetPlayer()
    {
        StopCoroutines();
        this.StopTweens();
        Ball.StopTweens();
        (IsEnabled, direction, leap, jumpTime, cell) = (false, -1, 1, SlowestJump, new(1, 0));
        Node.Position2D = SpawnCubes.PositionOf(cell) + Seat;
        (Ball.LocalPosition2D, Ball.LocalAngle, Ball.UniformScale, theBallSprite.Order) = (new(0, DropHeight), 0, 1, 1);
        mark.Node.Hide();
    }

    public void Begin()
    {
        IsEnabled = true;
        ShowDirection();
        Run(HopOn());
    }

    protected override void OnUpdate()
    {
        var step = World.Pointer.WasActionPressed ? -direction : Input.WasPressed(Key.Left) ? -1 : Input.WasPressed(Key.Right) ? 1 : direction;
        if (step == direction) return;
        direction = step;
        Sound.Play(Sounds.Turn);
        mark.PunchScale();
        ShowDirection();
    }

    void ShowDirection()
    {
        mark.Node.IsActive = spawner.CubeAt(cell) is { IsDeadly: false };
        mark.Node.Position2D = SpawnCubes.PositionOf(cell) + TheTerrian.Top;
        mark.Order = -2 * cell.Y + 1;
        (arrow.Art, arrow.Size, arrow.Order) = (Props.Arrows[leap - 1], Props.Arrows[leap - 1].Size / 100, -2 * Next.Y + 1);
        var step = SpawnCubes.PositionOf(Next) - SpawnCubes.PositionOf(cell);
        arrow.Node.LocalPosition2D = step - Vector2.Normalize(step) * (arrow.Size.X / 2 - Overshoot);
        arrow.Node.LocalAngle = Angles.FromDirection(step);
    }

    IEnumerator<Wait> HopOn()
    {
        yield return Ball.MoveToLocal(default, 0.6f).Ease(Ease.In);
        Sound.Play(Sounds.Land);
        while (true)
        {
            Ball.ScaleTo(new Vector3(1.15f, 0.8f, 1), jumpTime * RestFraction);
            yield return Wait.Seconds(jumpTime * RestFraction);
            var (height, seconds) = (leap == 1 ? HopHeight : LeapHeight, jumpTime * (leap - RestFraction));
            cell = Next;
            var cube = spawner.CubeAt(cell);
            leap = cube ? cube.Leap : 1;
            ShowDirection();
            yield return Fly(height, seconds);
            if (!cube || cube.IsDeadly) break;
            Land(cube);
        }
        Die();
    }

    Tween Fly(float height, float seconds)
    {
        theBallSprite.Order = -2 * cell.Y + 1;
        Ball.ScaleTo(new Vector3(0.9f, 1.1f, 1), 0.1f).Then(Ball.ScaleTo(1, 0.2f));
        Ball.Animate(0, 1, seconds, fraction => Ball.LocalPosition2D = new(0, 4 * height * fraction * (1 - fraction))).Ease(Ease.Linear);
        return this.MoveToLocal(SpawnCubes.PositionOf(cell) + Seat, seconds).Ease(Ease.Linear);
    }

    void Land(TheTerrian cube)
    {
        cube.ChangeColor();
        ScoreManager.Instance!.AddScore(1);
        spawner.Continue(-cell.Y);
        jumpTime = MathF.Max(QuickestJump, jumpTime - (jumpTime > SteadyJump ? QuickerAtFirst : QuickerByHop));
        Sound.Play(leap == 2 ? Sounds.Spring : Sounds.Jump, 0.7f);
        if (cube.Item != CubeItem.Refill) return;
        cube.TakeItem();
        spawner.Refill();
        Sound.Play(Sounds.Heal);
    }

    /// <summary>
    /// Lets the animal fall off the screen: in front of the cubes if it hit a cactus, and behind them if it fell into a hole.
    /// </summary>
    void Die()
    {
        IsEnabled = false;
        var isAtTree = spawner.CubeAt(cell) is { Item: CubeItem.Tree };
        theBallSprite.Order = isAtTree ? int.MaxValue : -2 * cell.Y - 1;
        Sound.Play(isAtTree ? Sounds.Hit : Sounds.Whoosh);
        Ball.TurnBy(direction * -200, 1);
        if (isAtTree) Ball.MoveBy(new(-direction * 0.75f, 0.4f), 0.2f).Ease(Ease.Out).Then(Fall);
        else Fall();
    }

    /// <summary>Ends the round, and lets the animal fall off the screen.</summary>
    void Fall()
    {
        PlayerDied();
        Ball.MoveBy(new(0, -7), 0.9f).Ease(Ease.In);
    }
}
