namespace Whale.MatchPuzzles.FruitBoss;

/// <summary>
/// Swaps fruits, removes lines and drops new fruits. Each line damages the boss. A round has no end: after the last boss, the child can go
/// on collecting points.
/// </summary>
public sealed class FrGameManager : Game
{
    const int DamagePerCombo = 10;
    const int ScorePerFruit = 10;

    /// <summary>Seconds until new fruits fall into the place of a removed line.</summary>
    const float RemoveSeconds = 0.25f;

    /// <summary>Seconds that a star takes to reach the boss.</summary>
    const float SkillFlightSeconds = 0.2f;

    /// <summary>Pause in seconds before lines that formed by themselves are removed, so that the board doesn't flicker.</summary>
    const float NextLinePause = 0.4f;

    /// <summary>Minimum combo length at which new fruits become more likely to form another line.</summary>
    public int comboThresholdForBoost = 2;

    /// <summary>Probability that a new fruit in a long combo is of the most common kind around it.</summary>
    public float comboBoostProbability = 0.3f;

    /// <summary>Seconds that two fruits take to change places.</summary>
    public float swapSpeed = 0.3f;

    public Board<FrFruit> board;

    /// <summary>Shows one boss after another.</summary>
    public FrBossManager bosses;

    public FrComboText comboText;
    public Template fruitPrefab, starPrefab;

    /// <summary>Parent node of the stars that fly at the boss. It is at (0, 0).</summary>
    public Node stars;

    /// <summary>The whale. Its skill is to throw stars at the boss.</summary>
    public Node skillSpawnPoint;

    public Label scoreText;

    int currentScore;

    /// <summary>Number of times that the current move has already removed lines.</summary>
    int comboCount;

    /// <summary>A swap that makes a line. The guide hand shows it.</summary>
    (Cell One, Cell Other)? exampleSwap;

    /// <summary>Whether fruits are moving. Taps are ignored meanwhile.</summary>
    public bool isProcessing { get; private set; }

    /// <summary>Returns the kind of the fruit at a cell, or null if there is none.</summary>
    public int? KindAt(Cell cell) => (int?)board.PieceAt(cell)?.fruitType;

    /// <summary>Returns two cells whose fruits can be swapped to make a line, or null if there are none.</summary>
    public (Cell One, Cell Other)? FindSwap() => Lines.FindSwap(board.Cells, KindAt);

    /// <summary>Returns all cells that belong to a line.</summary>
    List<Cell> FindLineCells() => Lines.ThroughAny(board.Cells, KindAt);

    protected override void OnCreate()
    {
        board.MoveTime = swapSpeed;
        var swaps = board.Node.Add(new Swaps<FrFruit>(board, canChoose: () => IsPlaying && !isProcessing));
        swaps.Chosen.Add(fruit => fruit.ToggleSelected(isSelected: true));
        swaps.Deselected.Add(fruit => fruit.ToggleSelected(isSelected: false));
        swaps.SwapRequested.Add(pair => Run(Swap(pair.One, pair.Other)));
    }

    protected override void ResetRound()
    {
        foreach (var node in stars.Children) node.Destroy();
        foreach (var fruit in board.Pieces) fruit.Node.Destroy();
        board.Node.Hide();
        bosses.InitializeFirstBoss();
        currentScore = 0;
        ShowScore();
    }

    protected override void Begin()
    {
        board.Node.Show();
        Run(FillBoard());
    }

    /// <summary>Lets the guide hand drag one fruit onto another, to show a swap that makes a line.</summary>
    protected override void OnUpdate()
    {
        if (!IsPlaying || isProcessing || exampleSwap is not { } swap) return;
        var fruit = board.PieceAt(swap.One)!.Node;
        var otherFruit = board.PieceAt(swap.Other)!.Node;
        var offset = World.Viewport.ScreenPositionOf(otherFruit) - World.Viewport.ScreenPositionOf(fruit);
        ShowGuideHand(fruit, drag: offset);
    }

    /// <summary>Fills the board with new fruits, and repeats this until at least one swap would make a line.</summary>
    IEnumerator<Wait> FillBoard()
    {
        isProcessing = true;
        do
        {
            foreach (var fruit in board.Pieces) fruit.Node.Destroy();
            yield return board.Refill(NewFruitWithoutLine);
            exampleSwap = FindSwap();
        }
        while (exampleSwap == null);
        isProcessing = false;
    }

    /// <summary>Creates a random fruit that forms no line at this cell.</summary>
    FrFruit NewFruitWithoutLine(Cell cell)
    {
        var kind = Lines.KindWithoutLine(cell, KindAt, pickKind: RandomKind);
        return NewFruit(kind);
    }

    int RandomKind() => Random.Range(0, Props.Fruits.Length);

    FrFruit NewFruit(int kind)
    {
        var fruit = fruitPrefab.Instantiate(board.Node).Get<FrFruit>()!;
        fruit.fruitType = (FrFruitType)kind;
        return fruit;
    }

    void AddScore(int points)
    {
        currentScore += points;
        ShowScore();
    }

    void ShowScore() => scoreText.Text = $"分数: {currentScore}";

    // ---- Swaps and their effects ----

    IEnumerator<Wait> Swap(Cell cell, Cell other)
    {
        isProcessing = true;
        yield return board.Swap(cell, other);
        var lineCells = FindLineCells();
        if (lineCells.Count > 0)
        {
            yield return Wait.For(RemoveAllLines(lineCells));
        }
        else
        {
            // The fruit that the child has moved is now on the other cell.
            board.PieceAt(other)!.MarkWrong();
            yield return board.Swap(cell, other);
        }
        isProcessing = false;

        exampleSwap = FindSwap();
        if (exampleSwap != null) yield break;
        Sound.Play(Sounds.Whoosh);
        yield return Wait.For(FillBoard());
    }

    /// <summary>Removes lines until the falling fruits form no new ones.</summary>
    /// <param name="lineCells">All cells that belong to a line.</param>
    IEnumerator<Wait> RemoveAllLines(List<Cell> lineCells)
    {
        comboCount = 0;
        while (lineCells.Count > 0)
        {
            Remove(lineCells);
            yield return Wait.Seconds(RemoveSeconds);
            yield return board.DropPieces();
            yield return board.Refill(cell => NewFruit(KindFor(cell)));

            lineCells = FindLineCells();
            var hasNewLine = lineCells.Count > 0;
            // A star also counts the removal that follows it. In a combo of three, the stars have the strengths 2, 3 and 3.
            var strength = hasNewLine ? comboCount + 1 : comboCount;
            CastMagicSkill(strength);
            if (hasNewLine) yield return Wait.Seconds(NextLinePause);
        }
        // The move ends when the last star has hit the boss.
        yield return Wait.Seconds(SkillFlightSeconds);
    }

    void Remove(List<Cell> lineCells)
    {
        comboCount++;
        AddScore(ScorePerFruit * lineCells.Count);
        scoreText.PunchScale();
        Sound.Play(Sounds.Combo(comboCount));
        var fruits = lineCells.Select(cell => board.RemovePiece(cell)!).ToArray();
        if (comboCount > 1)
        {
            var positionSum = fruits.Aggregate(Vector3.Zero, (sum, fruit) => sum + fruit.Node.Position);
            var middle = positionSum / fruits.Length;
            comboText.ShowCombo(comboCount, middle);
        }
        foreach (var fruit in fruits)
        {
            Burst.ShowAt(stars, fruit.Node.Position, BurstLook.Stars, width: 2.7f);
            fruit.ScaleTo(0, 0.2f).Ease(Ease.InBack).Then(fruit.Node.Destroy);
        }
    }

    /// <summary>Returns a random kind for a new fruit. In a long combo, it is more likely to form another line.</summary>
    int KindFor(Cell cell)
    {
        var isBoosted = comboCount >= comboThresholdForBoost && Random.Chance(comboBoostProbability);
        var commonKind = isBoosted ? MostCommonKindAround(cell) : null;
        return commonKind ?? RandomKind();
    }

    int? MostCommonKindAround(Cell cell)
    {
        var neighbourKinds = board.Cells.Where(cell.Touches).Select(KindAt).OfType<int>();
        var largestGroup = neighbourKinds.GroupBy(kind => kind).MaxBy(group => group.Count());
        return largestGroup?.Key; // null if no neighbour is left
    }

    /// <summary>Throws a star at the boss.</summary>
    /// <param name="strength">The damage and the size of the star depend on it.</param>
    void CastMagicSkill(int strength)
    {
        skillSpawnPoint.PunchScale();
        var star = starPrefab.Instantiate(stars, skillSpawnPoint.Position);
        star.UniformScale = 1 + 0.2f * strength;
        // The stars' parent is at (0, 0), so a position in the world is also a local one.
        var bossPosition = bosses.Node.Position2D;
        star.MoveToLocal(bossPosition, SkillFlightSeconds).Then(() =>
        {
            star.Destroy();
            bosses.OnSkillHit(strength * DamagePerCombo);
        });
    }
}
