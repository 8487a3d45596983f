namespace Whale.Runners.ZigZagTunnel;

/// <summary>Each tap turns the ball. The run ends when the ball touches the bushes.</summary>
public sealed class sdcyGameManager : Game
{
    const float Behind = 8;

    public const float speed = 2.4f;
    const float dropChance = 0.7f;

    const float unitSize = 0.5f;

    /// <summary>Minimum and maximum width of the path, in units of <see cref="unitSize"/>.</summary>
    const int minTunnelSizeInUnits = 7, maxTunnelSizeInUnits = 9;

    /// <summary>Minimum and maximum length of a section of the path, in units of <see cref="unitSize"/>.</summary>
    const int minTunnelLengthInUnits = 2, maxTunnelLengthInUnits = 9;

    /// <summary>While the guide hand is visible, taps have no effect until the ball is this close to the next bend.</summary>
    const float Early = 1;

    public Garden garden;
    public sdcyPlayer player;
    public BallShelf shelf;
    public Node overPanel;

    /// <summary>Labels on the result page.</summary>
    public Label scoreText, highScoreText, averageScoreText, coinsAmountText;

    readonly List<sdcyDrop> drops = [];

    /// <summary>Position of the next bend. While the guide hand shows when to tap, the ball waits there.</summary>
    Node bend = null!;

    bool isRolling;

    public int CurrentScore { get; private set; }

    public int HighScore => Settings.GetInt("TunnelGame_HighScore");
    public int AverageScore => Settings.GetInt("TunnelGame_AverageScore");
    public int TimesPlayed => Math.Max(0, Settings.GetInt("TunnelGame_TimesPlayed"));

    Corridor Corridor => garden.Corridor;

    /// <summary>Minimum length of the path ahead of the ball.</summary>
    float Ahead => 16 * World.WindowSize.Y / Screen.Size.Y;

    protected override void OnCreate()
    {
        shelf.Changed.Add(ShowShelf);
        bend = Node.AddChild("Bend");
    }

    void ShowShelf()
    {
        player.Dress(BallKind.All[shelf.CurrentPlayerIndex]);
        coinsAmountText.Text = $"{shelf.DropsCollected}";
    }

    protected override void ResetRound()
    {
        (CurrentScore, isRolling) = (0, false);
        foreach (var drop in drops) drop.Node.Destroy();
        drops.Clear();
        player.Prepare();
        PlaceBend(player.Position);
        ShowShelf();
        garden.Clear();
        const float firstWidth = maxTunnelSizeInUnits * unitSize;
        Corridor.Begin(firstWidth, Behind);
        Grow(Behind - firstWidth / 2, firstWidth);
        LookAhead();
    }

    protected override void Begin() => Sound.Play(Sounds.Go);

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        Roll();
        CurrentScore = (int)MathF.Round(player.Position.Y);
        LookAhead();
        TakeDrops();
        if (Corridor.DistanceToWall(player.Position) < sdcyPlayer.collisionSize) Crash();
    }

    void Roll()
    {
        var distance = Vector2.Dot(new Vector2(bend.Position.X, bend.Position.Z) - player.Position, player.Direction);
        var (isTapped, isNear) = (World.Pointer.WasActionPressed, distance < Early);
        var isGuided = !(isTapped && isNear) && ShowGuideHand(bend, isTimeToPress: isNear ? null : false);
        if (isTapped && !isGuided) Turn();
        else if (isRolling && (!isGuided || distance > 0)) player.Position += player.Direction * speed * Time.Delta;
    }

    void Turn()
    {
        player.Turn();
        Sound.Play(Sounds.Tick);
        isRolling = true;
        PlaceBend(Corridor.Corners.First(vertex => vertex.Center.Y > player.Position.Y + Early).Center);
    }

    void PlaceBend(Vector2 position) => bend.Position = player.Node.Position with { X = position.X, Z = position.Y };

    void LookAhead()
    {
        Corridor.RemoveBelow(player.Position.Y - Behind);
        while (Corridor.Corners[^1].Center.Y < player.Position.Y + Ahead)
        {
            Grow(Units(minTunnelLengthInUnits, maxTunnelLengthInUnits), Units(minTunnelSizeInUnits, maxTunnelSizeInUnits));
            if (Random.Chance(dropChance)) AddDrop();
        }
    }

    float Units(int least, int most) => Random.Range(least, most + 1) * unitSize;

    void Grow(float length, float nextWidth)
    {
        Corridor.Grow(length, nextWidth);
        garden.Add();
    }

    /// <summary>Adds a water drop at a random position on the last section.</summary>
    void AddDrop()
    {
        var (from, to) = (Corridor.Corners[^2], Corridor.Corners[^1]);
        var (along, across) = (Random.Range(0.3f, 0.7f), Random.Range(0.35f, 0.65f));
        var drop = Node.AddChild("Drop").Add<sdcyDrop>();
        drop.Position = Vector2.Lerp(Vector2.Lerp(from.Left, to.Left, along), Vector2.Lerp(from.Right, to.Right, along), across);
        drops.Add(drop);
    }

    void TakeDrops()
    {
        foreach (var drop in drops.ToArray())
        {
            var isTaken = Vector2.Distance(drop.Position, player.Position) < sdcyDrop.collisionSize + sdcyPlayer.collisionSize;
            if (!isTaken && drop.Position.Y > player.Position.Y - Behind) continue;
            drops.Remove(drop);
            drop.Node.Destroy();
            if (!isTaken) continue;
            shelf.DropsCollected++;
            Sound.Play(Sounds.Coin);
            Burst.ShowAt(Node, drop.Node.Position, BurstLook.Drops, Theme.Blue, 2);
        }
    }

    void Crash()
    {
        player.Rebound();
        Burst.ShowAt(Node, player.Node.Position + new Vector3(player.Direction.X, 0.5f, player.Direction.Y) * 0.5f, BurstLook.Puff, Theme.Green);
        // Rounding restores the exact sum of all earlier scores, because each score is a whole number.
        var sum = MathF.Round(Settings.GetFloat("TunnelGame_AverageScore") * TimesPlayed) + CurrentScore;
        Settings.Set("TunnelGame_TimesPlayed", TimesPlayed + 1);
        Settings.Set("TunnelGame_AverageScore", sum / TimesPlayed);
        SaveBest("TunnelGame_HighScore", CurrentScore);
        Settings.Save();
        scoreText.Text = $"{CurrentScore}";
        highScoreText.Text = $"{(IsRecord ? "新纪录！" : "")}最高分: {HighScore}";
        averageScoreText.Text = $"平均分: {AverageScore}";
        LoseUnlessRecord(overPanel, victim: player);
    }
}
