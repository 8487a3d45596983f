namespace Whale.MatchPuzzles.FruitBoss;

/// <summary>Swaps fruits, removes lines and lets new fruits fall, and throws a skill at the boss for each line.</summary>
public sealed class FrGameManager : Single<FrGameManager>
{
    const int MostDraws = 10;
    const int DamagePerCombo = 10;
    const int ScorePerFruit = 10;
    const float SkillFlight = 0.2f;

    public float cellSize = 0.65f;
    public float swapSpeed = 0.3f;
    public float comboBoostProbability = 0.3f;
    public int comboThresholdForBoost = 2;
    public Template fruitPrefab, skillPrefab;

    /// <summary>One for each <see cref="FrFruitType"/>.</summary>
    public Art[] fruitSprites = [];

    /// <summary>In the middle of the board.</summary>
    public Node boardTransform;

    public Node skillSpawnPoint;
    public Label scoreText;
    public Button restartButton;

    /// <summary>Shown when no boss is left.</summary>
    public Node wonPanel;

    public Label wonText;
    public Button wonRestartButton;

    FrFruit? selectedFruit;

    /// <summary>The one on which the finger came down. Drawn onto a neighbour, it changes places with it.</summary>
    FrFruit? pressedFruit;

    int currentScore;
    int comboCount;

    public Board gameBoard { get; } = new();

    /// <summary>From a swap until all has settled, no tap counts.</summary>
    public bool isProcessing { get; private set; }

    protected override void OnStart()
    {
        restartButton.OnClick(RestartGame);
        wonRestartButton.OnClick(RestartGame);
        wonPanel.Hide();
        BeginGame();
    }

    public void RestartGame()
    {
        if (isProcessing) return;
        wonPanel.Hide();
        BeginGame();
        FrBossManager.Instance?.InitializeFirstBoss();
    }

    void BeginGame()
    {
        (currentScore, selectedFruit) = (0, null);
        UpdateScoreText();
        FillBoard();
    }

    /// <summary>Lays new fruits, of which two at least are worth swapping.</summary>
    void FillBoard()
    {
        do
        {
            foreach (var fruit in gameBoard.Fruits) fruit.Node.Destroy();
            gameBoard.Clear();
            for (var row = 0; row < Board.Size; row++)
                for (var column = 0; column < Board.Size; column++) CreateFruitAt(row, column);
        }
        while (gameBoard.FindSwap() == null);
    }

    /// <summary>Of a kind that forms no line, as far as a few draws find one.</summary>
    void CreateFruitAt(int row, int column)
    {
        var type = RandomType();
        for (var draws = 1; draws < MostDraws && gameBoard.WouldCauseMatch(row, column, type); draws++) type = RandomType();
        var fruit = PutFruit(row, column, type, GetWorldPosition(row, column));
        fruit.Node.Zoom = 0;
        fruit.ScaleTo(1, 0.3f).Delay((row + column) * 0.03f).Ease(Ease.OutBack);
    }

    FrFruitType RandomType() => (FrFruitType)Random.Range(0, fruitSprites.Length);

    FrFruit PutFruit(int row, int column, FrFruitType type, Vector2 place)
    {
        var fruit = fruitPrefab.Make(boardTransform, new(place, 0)).Get<FrFruit>()!;
        fruit.SetFruitType(type, fruitSprites[(int)type]);
        gameBoard.Put(fruit, row, column);
        return fruit;
    }

    /// <summary>Counted from the middle of the board.</summary>
    Vector2 GetWorldPosition(int row, int column) => (new Vector2(column + 0.5f, row + 0.5f) - new Vector2(Board.Size / 2)) * cellSize;

    void UpdateScoreText() => scoreText.Text = $"分数: {currentScore}";

    // ---- Taps ----

    public void OnFruitSelected(FrFruit fruit)
    {
        if (isProcessing) return;
        Sound.Play(Sounds.Place);
        pressedFruit = fruit;
        var first = selectedFruit;
        Select(null);
        if (!first || first != fruit && !IsAdjacent(first, fruit)) Select(fruit);
        else if (first != fruit) Run(Swap(first, fruit));
    }

    protected override void OnUpdate()
    {
        if (!Input.IsPointerDown) pressedFruit = null;
    }

    /// <summary>The finger was drawn onto it.</summary>
    public void OnFruitEntered(FrFruit fruit)
    {
        if (isProcessing || !pressedFruit || !IsAdjacent(pressedFruit, fruit)) return;
        Select(null);
        Run(Swap(pressedFruit, fruit));
    }

    void Select(FrFruit? fruit)
    {
        if (selectedFruit) selectedFruit.ToggleSelected(false);
        selectedFruit = fruit;
        if (fruit) fruit.ToggleSelected(true);
    }

    static bool IsAdjacent(FrFruit fruit1, FrFruit fruit2) =>
        Math.Abs(fruit1.row - fruit2.row) + Math.Abs(fruit1.column - fruit2.column) == 1;

    protected override bool OnBack()
    {
        if (!selectedFruit) return false;
        Select(null);
        return true;
    }

    // ---- Swaps and what they set off ----

    IEnumerator<Wait> Swap(FrFruit fruit1, FrFruit fruit2)
    {
        (isProcessing, pressedFruit) = (true, null);
        yield return Exchange(fruit1, fruit2);
        var lines = gameBoard.FindLines();
        if (lines.Count > 0) yield return Wait.For(Settle(lines));
        else
        {
            Sound.Play(Sounds.Wrong);
            yield return Exchange(fruit1, fruit2);
        }
        if (gameBoard.FindSwap() == null)
        {
            Sound.Play(Sounds.Whoosh);
            FillBoard();
        }
        isProcessing = false;
        if (FrBossManager.Instance is { currentHealth: 0 }) ShowWon();
    }

    void ShowWon()
    {
        wonText.Text = scoreText.Text;
        wonPanel.Show();
    }

    Tween Exchange(FrFruit fruit1, FrFruit fruit2)
    {
        gameBoard.Swap(fruit1, fruit2);
        MoveHome(fruit1, swapSpeed);
        return MoveHome(fruit2, swapSpeed);
    }

    Tween MoveHome(FrFruit fruit, float seconds) => fruit.MoveTo(GetWorldPosition(fruit.row, fruit.column), seconds);

    /// <summary>Goes on for as long as fruits that fell form new lines. These make the skill stronger.</summary>
    IEnumerator<Wait> Settle(List<FrFruit> lines)
    {
        comboCount = 0;
        while (lines.Count > 0)
        {
            RemoveMatchedFruits(lines);
            yield return Wait.Seconds(0.25f);
            if (Fall()) yield return Wait.Seconds(0.35f);
            Refill();
            yield return Wait.Seconds(0.55f);
            lines = gameBoard.FindLines();
            CastMagicSkill(lines.Count > 0 ? comboCount + 1 : comboCount);
        }
        yield return Wait.Seconds(SkillFlight);
    }

    void RemoveMatchedFruits(List<FrFruit> lines)
    {
        comboCount++;
        currentScore += ScorePerFruit * lines.Count;
        UpdateScoreText();
        scoreText.Pop();
        Sound.Play(Sounds.Combo(comboCount));
        var middle = lines.Aggregate(Vector3.Zero, (sum, fruit) => sum + fruit.Node.Position) / lines.Count;
        if (comboCount > 1) FrComboText.Instance?.ShowCombo(comboCount, middle);
        foreach (var fruit in lines)
        {
            gameBoard.Remove(fruit);
            Burst.At(World.SceneRoot, fruit.Node.Position, BurstLook.Stars, width: cellSize * 2.5f);
            fruit.ScaleTo(0, 0.2f).Ease(Ease.InBack).Then(fruit.Node.Destroy);
        }
    }

    /// <summary>Lets the fruits above gaps fall, and tells whether there were any.</summary>
    bool Fall()
    {
        var fell = false;
        for (var column = 0; column < Board.Size; column++)
        {
            var free = 0;
            for (var row = 0; row < Board.Size; row++)
            {
                if (gameBoard.At(row, column) is not { } fruit) continue;
                if (row != free)
                {
                    gameBoard.Remove(fruit);
                    gameBoard.Put(fruit, free, column);
                    MoveHome(fruit, 0.3f);
                    fell = true;
                }
                free++;
            }
        }
        return fell;
    }

    /// <summary>New fruits come from above. In a long chain some are chosen to make it longer.</summary>
    void Refill()
    {
        for (var column = 0; column < Board.Size; column++)
            for (var row = 0; row < Board.Size; row++)
            {
                if (gameBoard.At(row, column) is { }) continue;
                var isBoosted = comboCount >= comboThresholdForBoost && Random.Chance(comboBoostProbability);
                var type = isBoosted ? gameBoard.MostCommonAround(row, column) ?? RandomType() : RandomType();
                MoveHome(PutFruit(row, column, type, GetWorldPosition(row + Board.Size, column)), 0.4f);
            }
    }

    void CastMagicSkill(int comboCount)
    {
        if (FrBossManager.Instance is not { } boss) return;
        skillSpawnPoint.Pop();
        var skill = skillPrefab.Make(World.SceneRoot, skillSpawnPoint.Position);
        skill.Zoom = 1 + 0.2f * comboCount;
        skill.MoveTo(boss.Node.Position2D, SkillFlight).Then(() =>
        {
            skill.Destroy();
            boss.OnSkillHit(comboCount * DamagePerCombo);
        });
    }
}
