namespace Whale.PlacementPuzzles.CarPark;

/// <summary>Creates the monsters of a level one after another.</summary>
public sealed class EnemyManager : Component
{
    /// <summary>Seconds until the first monster appears.</summary>
    const float FirstDelay = 2;

    /// <summary>Vertical position of the lower monsters.</summary>
    const float PathY = 2.05f;

    /// <summary>The upper monsters are this much higher. If it were more, the clock in the corner would cover them when they hop.</summary>
    const float UpperOffset = 0.5f;

    /// <summary>The monsters appear at this distance from the window's right edge.</summary>
    const float DistanceFromWindow = 0.7f;

    public required Level level;
    public required GameControl game;
    public required GridManager grid;

    /// <summary>Number of monsters that have appeared so far.</summary>
    int monsterCount;

    bool HasSentAll => monsterCount == level.Monsters;

    /// <summary>The monsters on the screen. The node also has other children, such as the confetti of a defeated monster.</summary>
    public IEnumerable<Enemy> Enemies => Node.Children.Select(child => child.Get<Enemy>()).OfType<Enemy>();

    protected override void OnStart() => Every(game.m_SpawnInterval, SendMonster, firstDelay: FirstDelay);

    /// <summary>Creates the next monster. In the first level no monster comes until the child has sent off a car.</summary>
    void SendMonster()
    {
        if (!game.IsPlaying || HasSentAll) return;
        var isWaitingForCar = game.levels.Current == 1 && grid.AreAllCarsParked;
        if (isWaitingForCar) return;

        monsterCount++;
        var node = Node.AddChild("Enemy");
        // The monsters come alternately on the upper and the lower side of the path.
        var offsetY = monsterCount % 2 * UpperOffset;
        node.Position2D = new(VisibleArea.Window(World).Max.X + DistanceFromWindow, PathY + offsetY);
        var isOgre = monsterCount % 3 == 0;
        node.Add(new Enemy { game = game, isOgre = isOgre });
    }

    protected override void OnUpdate()
    {
        if (game.IsPlaying && HasSentAll && !Enemies.Any()) game.HandleWin();
    }
}
