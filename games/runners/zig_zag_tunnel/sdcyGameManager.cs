namespace Whale.Runners.ZigZagTunnel;

/// <summary>Each tap turns the ball. The run ends when the ball touches the bushes.</summary>
public sealed class sdcyGameManager : Game
{
    const string HighScoreKey = "TunnelGame_HighScore";
    const string AverageScoreKey = "TunnelGame_AverageScore";
    const string TimesPlayedKey = "TunnelGame_TimesPlayed";

    /// <summary>Objects that are this far behind the ball are off-screen.</summary>
    const float InvisibleDistance = 8;

    /// <summary>While the guide hand is visible, taps have no effect until the ball is this close to the next bend.</summary>
    const float MaxTapDistance = 1;

    /// <summary>Speed of the ball in units per second.</summary>
    public float speed = 2.4f;

    /// <summary>Probability of a water drop on each section of the path.</summary>
    public float dropChance = 0.7f;

    /// <summary>Radius of a water drop for collisions.</summary>
    public float dropCollisionSize = 0.45f;

    /// <summary>Number of water drops that the child gets for each one on the path.</summary>
    public int dropCollectAmount = 1;

    /// <summary>Points for each unit from the start.</summary>
    public float scoreMultiplier = 1;

    /// <summary>The path is measured in multiples of this length.</summary>
    public float unitSize = 0.5f;

    // Width of the path, in units of unitSize.
    public int minTunnelSizeInUnits = 7;
    public int maxTunnelSizeInUnits = 9;

    // Length of a section of the path, in units of unitSize.
    public int minTunnelLengthInUnits = 2;
    public int maxTunnelLengthInUnits = 9;

    public Garden garden;
    public sdcyPlayer player;
    public Belongings belongings;
    public Node overPanel;

    /// <summary>Labels on the result page.</summary>
    public Label scoreText, highScoreText, averageScoreText;

    /// <summary>Despite its name, this shows the number of water drops on the result page.</summary>
    public Label coinsAmountText;

    readonly List<sdcyDrop> drops = [];

    /// <summary>Position of the next bend. While the guide hand shows when to tap, the ball waits there.</summary>
    Node nextBend = null!;

    /// <summary>Whether the child has tapped in this run. Until then, the ball waits at the start.</summary>
    bool isRolling;

    /// <summary>Points for the distance from the start to the ball, measured straight ahead and not along the bends.</summary>
    public int CurrentScore { get; private set; }

    /// <summary>The best score of all runs that are over. Its marker would otherwise follow the ball during a record run.</summary>
    public int HighScore => IsPlaying ? (int)BestOfEarlierRounds(HighScoreKey) : Settings.GetInt(HighScoreKey);

    /// <summary>The average score without its decimal places.</summary>
    public int AverageScore => Settings.GetInt(AverageScoreKey);

    public int TimesPlayed => Settings.GetInt(TimesPlayedKey);

    Corridor Corridor => garden.Corridor;

    /// <summary>Minimum length of the path ahead of the ball: 16 units, or more in a taller window, which shows more of the path.</summary>
    float LengthAhead => 16 * World.WindowSize.Y / Screen.Size.Y;

    protected override void OnCreate()
    {
        belongings.Changed.Add(ShowBelongings);
        nextBend = Node.AddChild("Bend");
    }

    /// <summary>Shows the selected ball and the number of water drops.</summary>
    void ShowBelongings()
    {
        player.Dress(BallKind.All[belongings.CurrentPlayerIndex]);
        coinsAmountText.Text = $"{belongings.DropsCollected}";
    }

    protected override void ResetRound()
    {
        CurrentScore = 0;
        isRolling = false;
        foreach (var drop in drops) drop.Node.Destroy();
        drops.Clear();
        player.Prepare();
        // The first tap is due at once, so the hand points to the ball itself.
        PlaceNextBend(player.Position);
        ShowBelongings();

        garden.Clear();
        var firstWidth = maxTunnelSizeInUnits * unitSize;
        garden.MaxPathWidth = firstWidth;
        Corridor.Begin(firstWidth, behind: InvisibleDistance);
        // The ball starts in the middle of the first bend, which is as long as the path is wide. So the bend begins behind the ball.
        var lengthToFirstBend = InvisibleDistance - firstWidth / 2;
        Grow(lengthToFirstBend, firstWidth);
        ExtendPath();
    }

    protected override void Begin() => Sound.Play(Sounds.Go);

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        RollOrTurn();
        var distanceFromStart = player.Position.Y; // seen from above, as in Corridor
        CurrentScore = (int)MathF.Round(distanceFromStart * scoreMultiplier);
        ExtendPath();
        UpdateDrops();
        var isTouchingBushes = Corridor.DistanceToWall(player.Position) < player.collisionSize;
        if (isTouchingBushes) Crash();
    }

    // ---- The ball ----

    void RollOrTurn()
    {
        var bendPosition = new Vector2(nextBend.Position.X, nextBend.Position.Z); // on the ground, like the ball's position
        var distanceToBend = Vector2.Dot(bendPosition - player.Position, player.Direction);
        var isNearBend = distanceToBend < MaxTapDistance;
        var isTapped = World.Pointer.WasTapOrSpacePressed;
        // A tap in time always turns the ball, even if the hand is visible.
        if (isTapped && isNearBend)
        {
            Turn();
            return;
        }

        // The hand waits until the ball is near the bend, and then taps again and again.
        ShowGuideHand(nextBend, isNearBend ? HandGesture.Repeat : HandGesture.Wait);
        // Far from the bend, a tap turns the ball too, but not while the hand is visible. Then it comes too early and has no effect.
        if (isTapped && !IsGuided)
        {
            Turn();
            return;
        }

        var waitsAtBend = IsGuided && distanceToBend <= 0;
        if (isRolling && !waitsAtBend) player.Position += player.Direction * speed * Time.Delta;
    }

    void Turn()
    {
        player.Turn();
        Sound.Play(Sounds.Tick);
        isRolling = true;
        // The ball may turn a little before a bend. That bend isn't the next one any more.
        var nextCorner = Corridor.Corners.First(corner => corner.Center.Y > player.Position.Y + MaxTapDistance);
        PlaceNextBend(nextCorner.Center);
    }

    void PlaceNextBend(Vector2 position) => nextBend.Position = player.Node.Position with { X = position.X, Z = position.Y };

    // ---- The path ----

    /// <summary>Removes the path behind the ball, and adds sections ahead of it.</summary>
    void ExtendPath()
    {
        Corridor.RemoveBelow(player.Position.Y - InvisibleDistance);
        while (Corridor.Corners[^1].Center.Y < player.Position.Y + LengthAhead)
        {
            var length = RandomUnits(minTunnelLengthInUnits, maxTunnelLengthInUnits);
            var nextWidth = RandomUnits(minTunnelSizeInUnits, maxTunnelSizeInUnits);
            Grow(length, nextWidth);
            if (Random.Chance(dropChance)) AddDrop();
        }
    }

    float RandomUnits(int min, int max) => Random.Range(min, max + 1) * unitSize;

    void Grow(float length, float nextWidth)
    {
        Corridor.Grow(length, nextWidth);
        garden.AddNewestSection();
    }

    // ---- Water drops ----

    /// <summary>Adds a water drop at a random position on the last section.</summary>
    void AddDrop()
    {
        var start = Corridor.Corners[^2];
        var end = Corridor.Corners[^1];
        var lengthFraction = Random.Range(0.3f, 0.7f);
        var widthFraction = Random.Range(0.35f, 0.65f);
        var leftPoint = Vector2.Lerp(start.Left, end.Left, lengthFraction);
        var rightPoint = Vector2.Lerp(start.Right, end.Right, lengthFraction);

        var drop = Node.AddChild("Drop").Add<sdcyDrop>();
        drop.Position = Vector2.Lerp(leftPoint, rightPoint, widthFraction);
        drops.Add(drop);
    }

    /// <summary>Collects the drops that the ball touches, and removes those that it has passed.</summary>
    void UpdateDrops()
    {
        foreach (var drop in drops.ToArray())
        {
            var isTaken = Vector2.Distance(drop.Position, player.Position) < dropCollisionSize + player.collisionSize;
            var isPassed = drop.Position.Y <= player.Position.Y - InvisibleDistance;
            if (isTaken) Take(drop);
            if (!isTaken && !isPassed) continue;
            drops.Remove(drop);
            drop.Node.Destroy();
        }
    }

    void Take(sdcyDrop drop)
    {
        belongings.DropsCollected += dropCollectAmount;
        Sound.Play(Sounds.Coin);
        Burst.ShowAt(Node, drop.Node.Position, BurstLook.Drops, Theme.Blue, width: 2);
    }

    // ---- The end of a run ----

    protected override void SaveResult() => SaveBest(HighScoreKey, CurrentScore);

    void Crash()
    {
        player.Rebound();
        var offsetToBushes = new Vector3(player.Direction.X, 0.5f, player.Direction.Y) * 0.5f;
        Burst.ShowAt(Node, player.Node.Position + offsetToBushes, BurstLook.Puff, Theme.Green);

        WinIfRecordElseLose(overPanel, closeUpOf: player);
        SaveAverage();
        scoreText.Text = $"{CurrentScore}";
        var praise = IsRecord ? "新纪录！" : "";
        highScoreText.Text = $"{praise}最高分: {HighScore}";
        averageScoreText.Text = $"平均分: {AverageScore}";
    }

    void SaveAverage()
    {
        // Rounding restores the exact sum of all earlier scores, because each score is a whole number.
        var previousSum = MathF.Round(Settings.GetFloat(AverageScoreKey) * TimesPlayed);
        var sum = previousSum + CurrentScore;
        var timesPlayed = TimesPlayed + 1;
        Settings.Set(TimesPlayedKey, timesPlayed);
        Settings.Set(AverageScoreKey, sum / timesPlayed);
        Settings.Save();
    }
}
