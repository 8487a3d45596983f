namespace Whale.PlacementPuzzles.CarPark;

/// <summary>
/// A parked car. When it is tapped and its path is free, it drives to a slot and becomes a cannon. It then shoots at the nearest monster
/// until its shots are used up.
/// </summary>
public sealed class Car : Component
{
    const float LegSeconds = 0.25f, FadeSpeed = 0.1f;

    /// <summary>Pause in seconds after a car has bumped into another one. Taps are ignored during this pause.</summary>
    const float DazedSeconds = 1.2f;

    /// <summary>Seconds between two shots.</summary>
    const float FireInterval = 1;

    public required GridManager grid;
    public required bool isRocket;
    public required Cell cell, direction;

    Picture look = null!;
    int color;
    bool isInSlot;
    double nextFireTime;

    public int bulletsLeft { get; private set; } = 5;

    protected override void OnStart()
    {
        color = isRocket ? Props.Cannons.Length - 1 : Random.Range(0, Props.Cars.Length);
        look = Node.AddChild("Look").AddPicture(isRocket ? Props.RocketCar : Props.Cars[color], grid.CellSize * 0.94f);
        look.Node.LocalAngle = MathF.Atan2(direction.Y, direction.X) * Angles.ToDegrees - 90;
        Node.Add(new BoxCollider2D { Size = new(grid.CellSize), IsTrigger = true });
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay((cell.X + cell.Y) * 0.03f);
    }

    protected override void OnPointerPress()
    {
        if (isInSlot || grid.game.IsCoolingDown || !grid.game.IsPlaying) return;
        if (grid.isCarMoving) Node.PunchScale();
        else Slide();
    }

    void Slide()
    {
        if (grid.FirstInDirection(cell, direction) is { } hit)
        {
            Bump(grid.CarAt(hit), hit);
            return;
        }
        if (grid.Leave(this) is not { } route)
        {
            this.MarkWrong();
            grid.ShowThatAllSlotsAreTaken();
            return;
        }
        grid.DelayHint();
        grid.isCarMoving = true;
        look.Order = 2;
        Sound.Play(Sounds.DriveOff, GameControl.Volume);
        Run(Drive(route));
        if (grid.AreAllCarsFinished) grid.game.HandleWin();
    }

    IEnumerator<Wait> Drive(List<Vector2> route)
    {
        foreach (var position in route)
        {
            var leg = position - Node.Position2D;
            if (leg.Length() < 0.01f) continue;
            look.Node.LocalAngle = Angles.FromDirection(leg) - 90;
            yield return Node.MoveToLocal(position, LegSeconds).Ease(Ease.Linear);
        }
        SetInSlot();
    }

    void SetInSlot()
    {
        (isInSlot, grid.isCarMoving, nextFireTime) = (true, false, Time.Now);
        look.Art = Props.Cannons[color];
        look.Node.LocalAngle = 0;
        Node.PunchScale(1.25f);
        Sound.Play(Sounds.Place);
    }

    /// <summary>Drives into the car that blocks the path, and then rolls back.</summary>
    void Bump(Car other, Cell hit)
    {
        const float seconds = LegSeconds + DazedSeconds + LegSeconds;
        grid.DelayHint(seconds);
        grid.game.CoolDown(seconds, [.. grid.Cars.Where(car => car != this && car != other)]);
        var touch = grid.GetWorldPosition(hit - direction) + new Vector2(direction.X, direction.Y) * 0.12f;
        Node.MoveToLocal(touch, LegSeconds).Ease(Ease.In).Then(() =>
        {
            other.MarkWrong(Sounds.Horn);
            Burst.ShowAt(World.SceneRoot, Node.Position + new Vector3(direction.X, direction.Y, 0) * grid.CellSize / 2, BurstLook.Puff, width: 2);
            Node.MoveToLocal(grid.GetWorldPosition(cell), LegSeconds).Delay(DazedSeconds);
        });
    }

    /// <summary>Moves the car back and forth a little, as a hint that its path is free.</summary>
    public void Stir() => look.MoveBy(new Vector2(direction.X, direction.Y) * grid.CellSize * 0.16f, 0.2f).Ease(Ease.InOut).PingPong().Repeat(2);

    public void UpdatePosition(Cell newCell)
    {
        cell = newCell;
        Node.StopTweens();
        (Node.UniformScale, grid.isCarMoving) = (1, true);
        Node.MoveToLocal(grid.GetWorldPosition(cell), 0.4f).Ease(Ease.InOut).Then(() => grid.isCarMoving = false);
    }

    /// <summary>Moves the car to the new position of its slot.</summary>
    public void MoveSlot(Vector2 position)
    {
        if (isInSlot) Node.MoveToLocal(position, LegSeconds);
        else
        {
            StopCoroutines();
            Node.StopTweens();
            Run(Drive([position]));
        }
    }

    protected override void OnUpdate()
    {
        if (!isInSlot || bulletsLeft == 0 || !grid.game.IsPlaying || grid.game.FindNearestEnemy(Node.Position2D) is not { } enemy) return;
        var aim = enemy.Node.Position2D - Node.Position2D;
        look.Node.LocalAngle = Angles.FromDirection(aim) - 90;
        if (Time.Now < nextFireTime) return;
        nextFireTime = Time.Now + FireInterval;
        ShootAtEnemy(enemy);
    }

    void ShootAtEnemy(Enemy enemy)
    {
        var shot = grid.game.AddToLevel("Shot");
        shot.Position2D = Node.Position2D;
        shot.Add(new Projectile { game = grid.game, isRocket = isRocket, target = enemy });
        Sound.Play(Sounds.Shot, GameControl.Volume);
        Node.PunchScale(1.12f);
        look.Tint = look.Tint.WithAlpha(look.Tint.A - FadeSpeed);
        if (--bulletsLeft > 0) return;
        Node.ScaleTo(0, 0.3f).Delay(0.25f).Ease(Ease.InBack).Then(Node.Destroy);
    }
}
