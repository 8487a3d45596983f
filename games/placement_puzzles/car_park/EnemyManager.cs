namespace Whale.PlacementPuzzles.CarPark;

/// <summary>Sends the monsters of a level, one after the other.</summary>
public sealed class EnemyManager : Component
{
    /// <summary>Seconds in which the child looks at the cars first.</summary>
    const float Quiet = 2;

    static readonly Vector2 Start = new(11.6f, 2.35f);

    public required Level level;
    public required GameControl game;

    int sent;

    public IEnumerable<Enemy> Enemies => Node.Children.Select(child => child.Get<Enemy>()).OfType<Enemy>();

    protected override void OnStart() => Every(level.Interval, Send, first: Quiet);

    void Send()
    {
        if (!game.IsPlaying || sent == level.Monsters) return;
        sent++;
        var isStrong = sent * level.Strong / level.Monsters > (sent - 1) * level.Strong / level.Monsters;
        var node = Node.AddChild("Enemy");
        node.Position2D = Start + new Vector2(0, sent % 2 * 0.6f);
        node.Add(new Enemy { game = game, speed = level.Speed, health = isStrong ? 2 : 1 });
    }

    protected override void OnUpdate()
    {
        if (game.IsPlaying && sent == level.Monsters && !Enemies.Any()) game.HandleWin();
    }
}
