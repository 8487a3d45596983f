namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>
/// Runs the levels. A tapped tile moves to the tray. The level ends when no tile is left or the tray is full. Many names call a tile a
/// block, and the tray its slots.
/// </summary>
public sealed class FaGameController : Game
{
    const int PointsForMatch = 30;

    /// <summary>Seconds until matching tiles vanish from the tray.</summary>
    const float MatchDelay = 0.1f;

    /// <summary>Seconds between a won level and the next one.</summary>
    const float WinSeconds = 1.5f;

    /// <summary>Size of the screenshot that shows the tray after a loss, in screen points.</summary>
    static readonly Vector2 TrayViewSize = new(1100, 260);

    public FaLevelController levelController;
    public FaSlotManager slotManager;
    public Node winPanel, gameOverPanel;
    public Button undoButton;
    public Levels levels;
    public Label levelText, scoreText, winText;

    /// <summary>The tile that the child has taken last, or null.</summary>
    FaBlockData? lastTakenBlock;

    int currentScore;

    protected override void OnCreate() => undoButton.OnClick(Undo);

    protected override void ResetRound()
    {
        slotManager.ClearAllSlots();
        levelController.ClearBlocks();
    }

    protected override void Begin()
    {
        levelText.Text = $"关卡: {levels.Current}";
        currentScore = 0;
        ShowScore();
        var level = levels.Load(FaLevelLoader.LoadLevel);
        levelController.LoadLevel(level.blocks, PutBlockToSlot);
    }

    /// <summary>Moves a tapped tile from the pile to the tray, unless the tile is covered or the tray is full.</summary>
    void PutBlockToSlot(FaBlock block)
    {
        if (!IsPlaying || IsDoubleTap(block)) return;
        if (!block.isInteractable)
        {
            block.MarkWrong();
            return;
        }

        if (!slotManager.TryAddBlock(block)) return;
        lastTakenBlock = block.Data;
        ExpectLateTaps(SlowestReaction);
        Sound.Play(Sounds.Place);
        levelController.RemoveBlock(block);
        Run(CheckForMatches());
    }

    /// <summary>Returns whether a tap on this tile is probably the second one on the last tile, which lay above it.</summary>
    bool IsDoubleTap(FaBlock block)
    {
        if (!IsTapLate || lastTakenBlock == null) return false;
        var wasBelow = block.Data.floor < lastTakenBlock.floor;
        return wasBelow && FaLevelController.Overlap(lastTakenBlock, block.Data);
    }

    IEnumerator<Wait> CheckForMatches()
    {
        yield return Wait.Seconds(MatchDelay);
        while (slotManager.TryRemoveMatch())
        {
            Sound.Play(Sounds.Right);
            AddScore(PointsForMatch);
        }

        var isCleared = levelController.Blocks.Count == 0 && slotManager.Count == 0;
        if (isCleared) WinLevel();
        else if (slotManager.IsGameOver) LoseLevel();
    }

    void AddScore(int points)
    {
        currentScore += points;
        ShowScore();
    }

    void ShowScore() => scoreText.Text = $"分数: {currentScore}";

    void Undo()
    {
        if (!IsPlaying || slotManager.UndoLastMove() is not { } block) return;
        Sound.Play(Sounds.Whoosh);
        levelController.PutBack(block);
    }

    void WinLevel()
    {
        Win(levels.PlayNextOrFirst, after: WinSeconds);
        levels.SaveWin();
        Settings.SetIfHigher($"Level{levels.Current}Score", currentScore);
        winText.Text = scoreText.Text;
        // This page stays open until the next level begins.
        winPanel.Open(back: LeaveRound);
    }

    void LoseLevel()
    {
        slotManager.slots.Shake(14);
        Lose(gameOverPanel, closeUpOf: slotManager.slots, closeUpSize: TrayViewSize);
    }
}
