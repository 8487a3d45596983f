namespace Whale.Runners.ZigZagTunnel;

/// <summary>Each tap turns the ball. When it meets the bushes, the run is over.</summary>
public sealed class sdcyGameManager : Game
{
    const float Behind = 8;

    /// <summary>Up to this score the bushes turn the ball around, so that everybody sees how it goes before anything is lost.</summary>
    const int FriendlyScore = 10;

    /// <summary>From so far away.</summary>
    const float Sight = 0.5f;

    public const float speed = 2.2f, maxSpeed = 10, speedPerPoint = 0.008f;
    const float dropChance = 0.7f;

    /// <summary>How wide and how long the straights are. At the beginning they are wider by some, which is lost little by little.</summary>
    const float minTunnelSize = 2.2f, maxTunnelSize = 3.2f, minTunnelLength = 2, maxTunnelLength = 5.5f, extraSize = 1.5f, extraLostPerPoint = 0.02f;

    public Garden garden;
    public sdcyPlayer player;
    public BallShelf shelf;
    public Node overPanel;

    /// <summary>On the page after a run.</summary>
    public Label scoreText, highScoreText, averageScoreText;

    readonly List<sdcyDrop> drops = [];

    public int CurrentScore { get; private set; }

    public int HighScore => Settings.GetInt("TunnelGame_HighScore");
    public int AverageScore => Settings.GetInt("TunnelGame_AverageScore");
    public int TimesPlayed => Math.Max(0, Settings.GetInt("TunnelGame_TimesPlayed"));

    Corridor Corridor => garden.Corridor;

    /// <summary>A higher window shows more of the way.</summary>
    float Ahead => 16 * World.WindowSize.Y / Screen.Size.Y;

    protected override void OnCreate() => shelf.Changed.Add(Dress);

    void Dress() => player.Dress(BallKind.All[shelf.CurrentPlayerIndex]);

    protected override void Prepare()
    {
        CurrentScore = 0;
        foreach (var drop in drops) drop.Node.Destroy();
        drops.Clear();
        player.Prepare();
        Dress();
        garden.Clear();
        Corridor.Begin(maxTunnelSize + extraSize, Behind);
        Grow(Behind + 4);
        LookAhead();
    }

    protected override void Begin() => Sound.Play(Sounds.Go);

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        if (World.Pointer.HasTapped)
        {
            player.Turn();
            Sound.Play(Sounds.Tick);
        }
        if (CurrentScore < FriendlyScore && IsBlocked(player.Place + player.Way * Sight)) TurnBack();
        player.Place += player.Way * MathF.Min(speed + CurrentScore * speedPerPoint, maxSpeed) * Time.Delta;
        CurrentScore = (int)MathF.Round(player.Place.Y);
        LookAhead();
        TakeDrops();
        if (IsBlocked(player.Place)) Crash();
    }

    bool IsBlocked(Vector2 place) => Corridor.DistanceToWall(place) < sdcyPlayer.collisionSize;

    void TurnBack()
    {
        player.Turn();
        Sound.Play(Sounds.Pop);
        Burst.At(Node, player.Node.Position, BurstLook.Puff, Theme.Green, 2);
    }

    void LookAhead()
    {
        Corridor.ForgetBelow(player.Place.Y - Behind);
        while (Corridor.Corners[^1].Middle.Y < player.Place.Y + Ahead)
        {
            Grow(Random.Range(minTunnelLength, maxTunnelLength));
            if (Random.Chance(dropChance)) AddDrop();
        }
    }

    void Grow(float length)
    {
        var extra = MathF.Max(0, extraSize - Corridor.Corners[^1].Middle.Y * extraLostPerPoint);
        Corridor.Grow(length, Random.Range(minTunnelSize, maxTunnelSize) + extra);
        garden.Add();
    }

    /// <summary>Somewhere on the last straight.</summary>
    void AddDrop()
    {
        var (from, to) = (Corridor.Corners[^2], Corridor.Corners[^1]);
        var (along, across) = (Random.Range(0.3f, 0.7f), Random.Range(0.35f, 0.65f));
        var drop = Node.AddChild("Drop").Add<sdcyDrop>();
        drop.Place = Vector2.Lerp(Vector2.Lerp(from.Left, to.Left, along), Vector2.Lerp(from.Right, to.Right, along), across);
        drops.Add(drop);
    }

    void TakeDrops()
    {
        foreach (var drop in drops.ToArray())
        {
            var isTaken = Vector2.Distance(drop.Place, player.Place) < sdcyDrop.collisionSize + sdcyPlayer.collisionSize;
            if (!isTaken && drop.Place.Y > player.Place.Y - Behind) continue;
            drops.Remove(drop);
            drop.Node.Destroy();
            if (!isTaken) continue;
            shelf.DropsCollected++;
            Sound.Play(Sounds.Coin);
            Burst.At(Node, drop.Node.Position, BurstLook.Drops, Theme.Blue, 2);
        }
    }

    void Crash()
    {
        player.Rebound();
        Burst.At(Node, player.Node.Position + new Vector3(player.Way.X, 0.5f, player.Way.Y) * 0.5f, BurstLook.Puff, Theme.Green);
        var sum = (double)AverageScore * TimesPlayed + CurrentScore;
        Settings.Set("TunnelGame_TimesPlayed", TimesPlayed + 1);
        Settings.Set("TunnelGame_AverageScore", (int)(sum / TimesPlayed));
        KeepBest("TunnelGame_HighScore", CurrentScore);
        Settings.Save();
        scoreText.Text = $"{CurrentScore}";
        highScoreText.Text = IsRecord ? "新纪录！" : $"最高分: {HighScore}";
        averageScoreText.Text = $"平均分: {AverageScore}";
        Lose(overPanel);
    }
}
