namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>Saves the progress in each level, sells hints, and ends a level when it is solved.</summary>
public sealed class PtGameManager : Game
{
    /// <summary>
    /// Seconds until a child who can't pay for a hint gets another coin. By default, a child without coins waits 25 seconds for a hint.
    /// </summary>
    const float RefillPeriod = 0.5f;

    /// <summary>Number of levels that the child has to win for a gift.</summary>
    public const int LevelsPerGift = 5;

    /// <summary>Number of coins in a gift.</summary>
    public const int GiftAmount = 100;

    /// <summary>Price of a hint, in coins.</summary>
    public int hintCoinCost = 50;

    /// <summary>Whether hints cost nothing.</summary>
    public bool freeHints;

    /// <summary>Text on the hint button if the child has no coins.</summary>
    public string zeroString = "0";

    public PtGameArea gameArea;
    public Node victoryPanel;
    public PtLevelCompletePopup levelCompletePopup;
    public Button hintButton;
    public Label coinText;
    public Bar coinBar;
    public PtCurrencyManager currency;
    public LevelPacks packs;

    PtLevelData activeLevelData = null!;
    PtLevelSaveData activeLevelSaveData = null!;

    /// <summary>Time of the latest click on the hint button.</summary>
    double lastHintClickTime;

    public PtPackInfo CurrentPack => PtPackInfo.All[packs.PackIndex];

    /// <summary>Name of the setting that stores the progress in the current level.</summary>
    string StateKey => $"{CurrentPack.packId}_{packs.Levels.Current}";

    protected override void OnCreate()
    {
        hintButton.OnClick(OnHintClicked);
        currency.OnCurrencyChanged.Add(ShowCoins);
        ShowCoins();
    }

    void ShowCoins()
    {
        var coins = currency.GetAmount();
        coinText.Text = coins == 0 ? zeroString : $"{coins}";
        coinBar.Fraction = (float)coins / hintCoinCost;
        coinBar.Node.IsActive = !freeHints;
        var canBuyHint = freeHints || coins >= hintCoinCost;
        hintButton.Node.Get<ButtonLook>()!.Color = canBuyHint ? Theme.Amber : Theme.Grey;
    }

    protected override void ResetRound() => gameArea.Clear();

    protected override void Begin()
    {
        activeLevelData = packs.Levels.Load(CurrentPack.Level);
        activeLevelSaveData = PtLevelSaveData.Load(activeLevelData, Settings.GetText(StateKey));
        gameArea.SetupLevel(activeLevelData, activeLevelSaveData);
        Every(RefillPeriod, RefillCoins);
    }

    /// <summary>Gives a coin to a child who can't pay for a hint, so that a child who is stuck soon gets the next one.</summary>
    void RefillCoins()
    {
        if (currency.GetAmount() >= hintCoinCost) return;
        currency.Give(1);
        if (currency.GetAmount() == hintCoinCost) hintButton.PunchScale();
    }

    protected override void OnUpdate()
    {
        var shapeToDrag = gameArea.Next;
        if (shapeToDrag) ShowGuideHand(shapeToDrag, drag: gameArea.DragToGoal(shapeToDrag));
    }

    /// <summary>Saves the new cell of a shape. The level is solved when the last shape lies on the grid.</summary>
    /// <param name="shape">Index of the shape.</param>
    /// <param name="cell">Null if the shape is back in the tray.</param>
    public void SetShapePlaced(int shape, Cell? cell)
    {
        activeLevelSaveData.placedCellPositions[shape] = cell;
        var isSolved = !activeLevelSaveData.placedCellPositions.Contains(null);
        if (isSolved) Complete();
        else SaveState();
    }

    void Complete()
    {
        Win(victoryPanel);
        Settings.Delete(StateKey);
        CountForGift(); // before the win is saved, because only new wins count
        packs.Levels.SaveWin();
        gameArea.Finish();
    }

    /// <summary>
    /// Counts this level for the next gift if the child has won it for the first time. Gives the child the coins if the gift is complete.
    /// </summary>
    void CountForGift()
    {
        var isFirstWin = !packs.Levels.IsWon(packs.Levels.Current);
        var countBefore = packs.WonCount % LevelsPerGift;
        var countAfter = isFirstWin ? countBefore + 1 : countBefore;
        levelCompletePopup.SetCounts(countBefore, countAfter);
        // If all levels had been won before, there are no more gifts, so the page doesn't promise one.
        var wereAllWon = packs.WonCount == packs.LevelCount;
        levelCompletePopup.giftProgress.IsActive = !wereAllWon;
        // The result page only shows the gift, so the coins aren't lost if the child leaves before it opens.
        if (countAfter == LevelsPerGift) currency.Give(GiftAmount);
    }

    /// <summary>Returns all shapes to the tray. Hints stay visible.</summary>
    public void ResetActiveLevel()
    {
        Array.Clear(activeLevelSaveData.placedCellPositions);
        SaveState();
        Play(); // Starts the level again, with the progress that was just saved.
    }

    void OnHintClicked()
    {
        // Neither a double click nor a series of fast taps buys several hints.
        var isTooEarly = Time.RealNow - lastHintClickTime < Pointer.DoubleClickSeconds;
        lastHintClickTime = Time.RealNow;
        if (IsPlaying && !isTooEarly) BuyHint();
    }

    /// <summary>Shows a hint for a random shape that isn't where it belongs yet. If no shape needs one, the child keeps the coins.</summary>
    void BuyHint()
    {
        var shapesWithoutHint = Enumerable.Range(0, activeLevelData.Shapes.Count).Where(NeedsHint).ToArray();
        if (shapesWithoutHint.Length == 0) return;
        if (!freeHints && !currency.TrySpend(hintCoinCost))
        {
            coinBar.Shake(12);
            return;
        }

        var hintedShape = Random.Pick(shapesWithoutHint);
        activeLevelSaveData.hintsPlaced.Add(hintedShape);
        SaveState();
        Sound.Play(Sounds.Coin);
        gameArea.DisplayHint(hintedShape);

        bool NeedsHint(int shape)
        {
            // The level data lists the cells that each shape covers in the solution. The first one counts as the position of the shape.
            var goal = activeLevelData.Shapes[shape][0];
            var isInPlace = activeLevelSaveData.placedCellPositions[shape] == goal;
            return !isInPlace && !activeLevelSaveData.hintsPlaced.Contains(shape);
        }
    }

    void SaveState()
    {
        Settings.Set(StateKey, activeLevelSaveData.Save());
        Settings.Save();
    }
}
