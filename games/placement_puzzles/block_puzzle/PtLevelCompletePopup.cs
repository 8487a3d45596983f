namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>Shows on the result page how many levels the child has won for the next gift, and opens the gift when it is earned.</summary>
public sealed class PtLevelCompletePopup : Component
{
    /// <summary>Seconds until the bar moves, so that the child sees the old progress first.</summary>
    const float ProgressDelay = 0.5f;

    /// <summary>Seconds from the moment when the bar begins to move until the gift opens.</summary>
    const float GiftDelay = 0.75f;

    /// <summary>The part of the page that shows the progress.</summary>
    public Node giftProgress;

    public Bar giftProgressBar;
    public Label giftProgressText;
    public Picture giftIcon;

    /// <summary>The child's coins, on the hint button. Those of the gift fly there.</summary>
    public Bar coinBar;

    int countBefore;
    int countAfter;

    /// <summary>Sets what the page will show. Call this before it opens.</summary>
    /// <param name="countBefore">Number of levels that counted for the next gift before the last win.</param>
    /// <param name="countAfter">The same after the win. The gift is earned at <see cref="PtGameManager.LevelsPerGift"/>.</param>
    public void SetCounts(int countBefore, int countAfter)
    {
        this.countBefore = countBefore;
        this.countAfter = countAfter;
    }

    protected override void OnEnable()
    {
        giftIcon.Tint = Color.White;
        ShowCount(countBefore);
        if (countAfter > countBefore) Run(ShowNewCount());
    }

    IEnumerator<Wait> ShowNewCount()
    {
        if (countAfter == PtGameManager.LevelsPerGift) AddGift();
        yield return Wait.Seconds(ProgressDelay);
        ShowCount(countAfter);
    }

    /// <summary>
    /// Adds the gift in front of the page. It covers the buttons from the start, so that a child who wants to go on at once doesn't miss it.
    /// </summary>
    void AddGift()
    {
        var layer = Layer();
        layer.Get<Box>()!.BlocksPointer = true;
        layer.SetParent(Node, keepPosition: false);
        layer.Add(new PtGiftBox { Icon = giftIcon, Coins = coinBar.Node, Delay = ProgressDelay + GiftDelay });
    }

    void ShowCount(int count)
    {
        giftProgressBar.Fraction = (float)count / PtGameManager.LevelsPerGift;
        giftProgressText.Text = $"{count} / {PtGameManager.LevelsPerGift}";
    }
}
