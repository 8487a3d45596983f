namespace Whale.PlacementPuzzles.CarPark;

/// <summary>Creates the monsters of a level one after another.</summary>
public sealed class EnemyManager : Component
{
    /// <summary>Seconds between two monsters, and seconds until the first one appears.</summary>
    const float Interval = 0.85f, Quiet = 2;

    /// <summary>Height of the monsters' path, and distance outside the window at which they start.</summary>
    const float Path = 2.35f, Beyond = 0.7f;

    public required Level level;
    public required GameControl game;
    public required GridManager grid;

    int sent;

    public IEnumerable<Enemy> Enemies => Node.Children.Select(child => child.Get<Enemy>()).OfType<Enemy>();

    protected override void OnStart() => Every(Interval, Send, first: Quiet);

    /// <summary>Creates the next monster. In the first level no monster comes until the child has sent off a car.</summary>
    void Send()
    {
        if (!game.IsPlaying || game.levels.Current == 1 && grid.IsFull || sent == level.Monsters) return;
        sent++;
        var node = Node.AddChild("Enemy");
        node.Position2D = new(VisibleArea.Window(World).Max.X + Beyond, Path + sent % 2 * 0.6f);
        node.Add(new Enemy { game = game, isOgre = sent % 3 == 0 });
    }

    protected override void OnUpdate()
    {
        if (game.IsPlaying && sent == level.Monsters && !Enemies.Any()) game.HandleWin();
    }
}
