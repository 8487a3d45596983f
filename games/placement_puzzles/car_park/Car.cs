namespace Whale.PlacementPuzzles.CarPark;

/// <summary>
/// A parked car. When it is tapped and its path is free, it drives to a slot and becomes a cannon. It then shoots at the nearest monster
/// until its shots are used up. A tapped cannon moves to another slot.
/// </summary>
public sealed class Car : Component
{
    /// <summary>Seconds for each straight part of a car's path.</summary>
    const float LegSeconds = 0.25f;

    /// <summary>Parent of all cars. It is at the origin, so the position of a car in the world is also its local position.</summary>
    public required GridManager grid;

    /// <summary>Whether the car shoots rockets instead of balls.</summary>
    public required bool isRocket;

    public required Cell cell;

    /// <summary>Direction in which the car can leave, as an offset to the next cell.</summary>
    public required Cell direction;

    Picture look = null!;

    /// <summary>Picture of the cannon that the car becomes. It has the car's colour.</summary>
    Art cannonPicture = null!;

    bool isInSlot;
    double nextFireTime;

    public int bulletsLeft { get; private set; }

    /// <summary>The direction in which the car can leave, as a vector of length 1.</summary>
    Vector2 Forward => new(direction.X, direction.Y);

    bool IsUnderPointer => Node.Get<BoxCollider2D>()!.Contains(World.Pointer.PositionInWorld);

    protected override void OnCreate() => bulletsLeft = grid.game.m_MaxBullets;

    protected override void OnStart()
    {
        var carPicture = Props.RocketCar;
        cannonPicture = Props.RocketCannon;
        if (!isRocket)
        {
            var color = Random.Range(0, Props.Cars.Length);
            carPicture = Props.Cars[color];
            cannonPicture = Props.Cannons[color];
        }
        look = Node.AddChild("Look").AddPicture(carPicture, grid.CellSize * 0.94f);
        // The pictures of cars and cannons point up, and an angle of 0 points to the right.
        look.Node.LocalAngle = Angles.FromDirection(Forward) - 90;
        Node.Add(new BoxCollider2D { Size = new(grid.CellSize), IsTrigger = true });
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay((cell.X + cell.Y) * 0.03f);
    }

    // ---- Driving ----

    protected override void OnPointerPress()
    {
        var isUsedUp = bulletsLeft == 0;
        if (isUsedUp || !grid.game.IsPlaying) return;
        // Only one car can drive at a time. Meanwhile, the others just bounce when they are tapped.
        if (grid.isCarMoving) Node.PunchScale();
        else if (isInSlot) ChangeSlot();
        else Slide();
    }

    /// <summary>Drives to a slot, unless another car is in the path or all slots are taken.</summary>
    void Slide()
    {
        if (grid.FirstInDirection(cell, direction) is { } obstacleCell)
        {
            BumpInto(grid.CarAt(obstacleCell));
            return;
        }
        if (!grid.TryAssignSlot(this, out var path))
        {
            this.MarkWrong();
            grid.ShowThatAllSlotsAreTaken();
            return;
        }

        grid.DelayHint();
        grid.isCarMoving = true;
        look.Order = 2;
        grid.game.PlayQuietly(Sounds.DriveOff);
        Run(Drive(path));
        // The child wins when the last parked car drives off, even if monsters are left.
        if (grid.AreAllCarsFinished) grid.game.HandleWin();
    }

    IEnumerator<Wait> Drive(List<Vector2> path)
    {
        foreach (var position in path)
        {
            var leg = position - Node.Position2D;
            if (leg.Length() < 0.01f) continue;
            look.Node.LocalAngle = Angles.FromDirection(leg) - 90;
            yield return Node.MoveToLocal(position, LegSeconds).Ease(Ease.Linear);
        }
        SetInSlot();
    }

    /// <summary>Moves the cannon to the nearest free slot, unless all slots are taken.</summary>
    void ChangeSlot()
    {
        if (!grid.TryChangeSlot(this, out var slotPosition))
        {
            grid.ShowThatAllSlotsAreTaken();
            return;
        }

        grid.isCarMoving = true;
        grid.game.PlayQuietly(Sounds.DriveOff);
        Node.MoveToLocal(slotPosition, LegSeconds).Then(SetInSlot);
    }

    /// <summary>Turns the car into a cannon, or readies a cannon that has changed its slot.</summary>
    void SetInSlot()
    {
        isInSlot = true;
        grid.isCarMoving = false;
        nextFireTime = Time.Now;
        look.Art = cannonPicture;
        look.Node.LocalAngle = 0;
        Node.PunchScale(1.25f);
        Sound.Play(Sounds.Place);
    }

    /// <summary>Drives into the car that blocks the path, and then rolls back.</summary>
    void BumpInto(Car other)
    {
        const float secondsUntilBack = LegSeconds * 2;
        grid.DelayHint(secondsUntilBack);
        grid.isCarMoving = true;

        var touchPosition = grid.GetWorldPosition(other.cell - direction) + Forward * 0.12f;
        Node.MoveToLocal(touchPosition, LegSeconds).Ease(Ease.In).Then(() =>
        {
            other.MarkWrong(Sounds.Horn);
            var frontPosition = Node.Position + new Vector3(Forward, 0) * grid.CellSize / 2;
            Burst.ShowAt(World.SceneRoot, frontPosition, BurstLook.Puff, width: 2);
            Node.MoveToLocal(grid.GetWorldPosition(cell), LegSeconds).Then(() => grid.isCarMoving = false);
        });
    }

    /// <summary>Moves the car back and forth a little, as a hint that its path is free.</summary>
    public void Stir() => look.MoveBy(Forward * grid.CellSize * 0.16f, 0.2f).Ease(Ease.InOut).PingPong().Repeat(2);

    /// <summary>Moves the car to another cell after the cars were shuffled.</summary>
    public void UpdatePosition(Cell newCell)
    {
        cell = newCell;
        Node.StopTweens();
        // The car may still have been growing to its full size.
        Node.UniformScale = 1;
        grid.isCarMoving = true;
        Node.MoveToLocal(grid.GetWorldPosition(cell), 0.4f).Ease(Ease.InOut).Then(() => grid.isCarMoving = false);
    }

    /// <summary>Moves the car with its slot. All slots move aside when the child adds another one.</summary>
    public void FollowSlot(Vector2 position)
    {
        if (isInSlot)
        {
            Node.MoveToLocal(position, LegSeconds);
            return;
        }
        // The car is still on its way to the slot's old position.
        StopCoroutines();
        Node.StopTweens();
        Run(Drive([position]));
    }

    /// <summary>Turns a parked car, so that an author can try out another arrangement. The level may then have no solution.</summary>
    void RotateDirection()
    {
        if (isInSlot || grid.isCarMoving) return;
        var nextIndex = Array.IndexOf(GridManager.Directions, direction) + 1;
        direction = GridManager.Directions[nextIndex % GridManager.Directions.Length];
        look.Node.LocalAngle = Angles.FromDirection(Forward) - 90;
    }

    // ---- Shooting ----

    protected override void OnUpdate()
    {
        if (Input.WasPressedByAuthor(Key.RightMouseButton) && IsUnderPointer) RotateDirection();
        if (!isInSlot || bulletsLeft == 0 || !grid.game.IsPlaying) return;
        if (grid.game.FindNearestEnemy(Node.Position2D) is not { } enemy) return;

        look.Node.LocalAngle = Angles.FromDirection(enemy.Node.Position2D - Node.Position2D) - 90;
        if (Time.Now < nextFireTime) return;
        nextFireTime = Time.Now + 1 / grid.game.m_FireRate;
        ShootAtEnemy(enemy);
    }

    void ShootAtEnemy(Enemy enemy)
    {
        for (var i = 0; i < grid.game.m_MaxProjectilesPerShot; i++)
        {
            var shot = grid.game.AddToLevel("Shot");
            shot.Position2D = Node.Position2D;
            shot.Add(new Projectile { game = grid.game, isRocket = isRocket, target = enemy });
        }
        grid.game.PlayQuietly(Sounds.Shot);
        Node.PunchScale(1.12f);
        look.Tint = look.Tint.WithAlpha(MathF.Max(0, look.Tint.A - grid.game.m_FadeSpeed));

        bulletsLeft--;
        if (bulletsLeft == 0) Node.ScaleTo(0, 0.3f).Delay(0.25f).Ease(Ease.InBack).Then(Node.Destroy);
    }
}
