namespace Whale.MatchPuzzles.FruitBoss;

/// <summary>Swaps fruits, removes lines and drops new fruits. Each line damages the boss.</summary>
public sealed class FrGameManager : Game
{
    const int DamagePerCombo = 10, ScorePerFruit = 10;
    const float RemoveTime = 0.25f, SkillFlight = 0.2f;

    /// <summary>Pause in seconds before lines that formed by themselves are removed, so that the board doesn't flicker.</summary>
    const float LineRest = 0.4f;

    /// <summary>Seconds for which no fruit can be moved after a swap that makes no line. The pause discourages trying all swaps.</summary>
    const float WrongRest = 2;

    /// <summary>Minimum combo length at which new fruits become more likely to form another line.</summary>
    const int comboThresholdForBoost = 2;

    const float comboBoostProbability = 0.3f;

    public Board<FrFruit> board;
    public FrBossManager boss;
    public FrComboText comboText;
    public Template fruitPrefab, skillPrefab;

    /// <summary>Parent node of the stars that fly at the boss.</summary>
    public Node skills;

    public Node skillSpawnPoint, wonPanel;
    public Label scoreText, wonText;

    int currentScore, comboCount;
    bool isMoving;

    /// <summary>A swap that makes a line. The guide hand shows it.</summary>
    (Cell One, Cell Other)? example;

    /// <summary>Whether taps are ignored, because fruits are moving or the child has to wait after a wrong swap.</summary>
    public bool isProcessing => isMoving || IsCoolingDown;

    public int? KindAt(Cell cell) => (int?)board.PieceAt(cell)?.fruitType;
    public (Cell One, Cell Other)? FindSwap() => Lines.FindSwap(board.Cells, KindAt);

    protected override void OnCreate()
    {
        board.MoveTime = 0.3f;
        var swaps = board.Node.Add(new Swaps<FrFruit>(board, () => IsPlaying && !isProcessing));
        swaps.Chosen.Add(fruit => fruit.ToggleSelected(true));
        swaps.Deselected.Add(fruit => fruit.ToggleSelected(false));
        swaps.SwapRequested.Add(pair => Run(Swap(pair.One, pair.Other)));
    }

    protected override void ResetRound()
    {
        foreach (var node in skills.Children) node.Destroy();
        foreach (var fruit in board.Pieces) fruit.Node.Destroy();
        board.Node.Hide();
        boss.InitializeFirstBoss();
        currentScore = 0;
        AddScore(0);
    }

    protected override void Begin()
    {
        board.Node.Show();
        Run(Lay());
    }

    /// <summary>Lets the guide hand drag one fruit onto another, to show a swap that makes a line.</summary>
    protected override void OnUpdate()
    {
        if (!IsPlaying || isProcessing || example is not var (cell, other)) return;
        var (from, to) = (board.PieceAt(cell)!, board.PieceAt(other)!);
        ShowGuideHand(from, drag: World.Pointer.ScreenPositionOf(to.Node) - World.Pointer.ScreenPositionOf(from.Node));
    }

    /// <summary>Fills the board with new fruits, and repeats this until at least one swap would make a line.</summary>
    IEnumerator<Wait> Lay()
    {
        isMoving = true;
        do
        {
            foreach (var fruit in board.Pieces) fruit.Node.Destroy();
            yield return board.Refill(cell => NewFruit(Lines.KindWithoutLine(cell, KindAt, RandomKind)));
        }
        while ((example = FindSwap()) == null);
        isMoving = false;
    }

    int RandomKind() => Random.Range(0, Props.Fruits.Length);

    FrFruit NewFruit(int kind)
    {
        var fruit = fruitPrefab.Instantiate(board.Node).Get<FrFruit>()!;
        fruit.fruitType = (FrFruitType)kind;
        return fruit;
    }

    void AddScore(int points) => scoreText.Text = $"分数: {currentScore += points}";

    // ---- Swaps and their effects ----

    IEnumerator<Wait> Swap(Cell cell, Cell other)
    {
        isMoving = true;
        yield return board.Swap(cell, other);
        if (Lines.Among(board.Cells, KindAt) is { Count: > 0 } lines) yield return Wait.For(Settle(lines));
        else
        {
            board.PieceAt(other)!.MarkWrong();
            yield return board.Swap(cell, other);
            CoolDown(WrongRest, board);
        }
        isMoving = false;
        if (boss.currentHealth == 0)
        {
            wonText.Text = scoreText.Text;
            Win(wonPanel);
        }
        else if ((example = FindSwap()) == null)
        {
            Sound.Play(Sounds.Whoosh);
            yield return Wait.For(Lay());
        }
    }

    /// <summary>Removes lines until the falling fruits form no new ones.</summary>
    IEnumerator<Wait> Settle(List<Cell> lines)
    {
        comboCount = 0;
        while (lines.Count > 0)
        {
            Remove(lines);
            yield return Wait.Seconds(RemoveTime);
            yield return board.DropPieces();
            yield return board.Refill(cell => NewFruit(KindFor(cell)));
            lines = Lines.Among(board.Cells, KindAt);
            CastMagicSkill(lines.Count > 0 ? comboCount + 1 : comboCount);
            if (lines.Count > 0) yield return Wait.Seconds(LineRest);
        }
        yield return Wait.Seconds(SkillFlight);
    }

    void Remove(List<Cell> lines)
    {
        comboCount++;
        AddScore(ScorePerFruit * lines.Count);
        scoreText.PunchScale();
        Sound.Play(Sounds.Combo(comboCount));
        var fruits = lines.Select(cell => board.RemovePiece(cell)!).ToArray();
        if (comboCount > 1) comboText.ShowCombo(comboCount, fruits.Aggregate(Vector3.Zero, (sum, fruit) => sum + fruit.Node.Position) / fruits.Length);
        foreach (var fruit in fruits)
        {
            Burst.ShowAt(skills, fruit.Node.Position, BurstLook.Stars, width: 2.7f);
            fruit.ScaleTo(0, 0.2f).Ease(Ease.InBack).Then(fruit.Node.Destroy);
        }
    }

    int KindFor(Cell cell)
    {
        var isBoosted = comboCount >= comboThresholdForBoost && Random.Chance(comboBoostProbability);
        return isBoosted ? MaxCommonAround(cell) ?? RandomKind() : RandomKind();
    }

    int? MaxCommonAround(Cell cell) => board.Cells.Where(cell.Touches).Select(KindAt).OfType<int>().GroupBy(kind => kind).MaxBy(kind => kind.Count())?.Key;

    void CastMagicSkill(int comboCount)
    {
        skillSpawnPoint.PunchScale();
        var skill = skillPrefab.Instantiate(skills, skillSpawnPoint.Position);
        skill.UniformScale = 1 + 0.2f * comboCount;
        skill.MoveToLocal(boss.Node.Position2D, SkillFlight).Then(() =>
        {
            skill.Destroy();
            boss.OnSkillHit(comboCount * DamagePerCombo);
        });
    }
}
