namespace Whale.Dichoptic.NumbersInOrder;

/// <summary>Scatters the numbered bubbles of a level, which the child pops in order.</summary>
public sealed class shxqLevelManager : Game
{
    const int MAX_NUMBER_COUNT = 40;

    /// <summary>Each level has this many numbers more than the previous one.</summary>
    const int NumbersPerLevel = 5;

    /// <summary>Seconds between the start of a level and the appearance of its numbers.</summary>
    const float NumbersDelay = 0.3f;

    /// <summary>
    /// After a mistake, all numbers are pale and ignore taps for this many seconds, so that tapping every number doesn't pay.
    /// </summary>
    const float PenaltySeconds = 0.5f;

    /// <summary>
    /// If the board were divided into a square for each bubble, a bubble could be as wide as this fraction of a square. Wider ones would
    /// often overlap.
    /// </summary>
    const float MaxFilling = 0.6f;

    /// <summary>Width of a bubble in the first level, in points. In later levels, the bubbles are smaller.</summary>
    public float prefabSize = 120;

    /// <summary>Stores the eye that is trained, and the current level.</summary>
    public shxqGameManager gameManager;

    public Node startPanel;
    public StripedBackground background;
    public Label levelText;
    public EyeReminder reminder;

    /// <summary>Shown for a moment after the child has popped the last number.</summary>
    public Label levelCompleteUI;

    /// <summary>The numbers that are left, in ascending order.</summary>
    readonly List<shxqNumberPrefab> numbers = [];

    /// <summary>Sets the eye to train, and resets the level to 1.</summary>
    public void SelectEye(Eye eye)
    {
        gameManager.GameMode = eye;
        gameManager.CurrentLevel = 1;
        background.TrainedEye = eye;
        Node.Get<RoundedPanel>()!.Color = Scenery.ForTrainedEye(eye).TopColor;
        startPanel.Open();
    }

    protected override void ResetRound()
    {
        foreach (var number in Node.Children) number.Destroy();
        numbers.Clear();
        levelCompleteUI.Node.Hide();
    }

    protected override void Begin()
    {
        levelText.Text = $"关卡: {gameManager.CurrentLevel}";
        After(NumbersDelay, GenerateNumbers);
    }

    void GenerateNumbers()
    {
        var count = Math.Min(NumbersPerLevel * gameManager.CurrentLevel, MAX_NUMBER_COUNT);
        var boardSize = Node.Get<Box>()!.Size;
        var areaPerBubble = boardSize.X * boardSize.Y / count;
        var maxWidth = MaxFilling * MathF.Sqrt(areaPerBubble);
        var width = MathF.Min(maxWidth, BubbleWidth(gameManager.CurrentLevel));
        // Smaller than the board, so that no bubble extends beyond its edge.
        var areaOfCenters = Rect.Around(default, boardSize - new Vector2(width * 1.2f));
        var positions = Random.Scatter(count, areaOfCenters, gap: width * 1.1f);
        for (var i = 0; i < positions.Length; i++) numbers.Add(CreateNumber(i + 1, positions[i], width));
        numbers[0].StartFlashing();
        ExpectLateTaps(SlowestReaction);
    }

    /// <summary>Returns the width of the bubbles in a level. The bubbles get smaller until the ninth level.</summary>
    float BubbleWidth(int level)
    {
        var levelsAfterFirst = level - 1;
        var scale = MathF.Max(0.8f, 1 - 0.025f * levelsAfterFirst);
        return prefabSize * scale;
    }

    shxqNumberPrefab CreateNumber(int number, Vector2 position, float width)
    {
        var bubble = this.AddElement(Picture(Props.Bubble, width)).At(position.X, position.Y);
        var text = bubble.AddElement(NumberLabel($"{number}"));
        text.FontSize = width * 0.64f;
        text.Tint = Color.Black;
        bubble.ShowOnlyTo(gameManager.GameMode);
        bubble.Node.UniformScale = 0;
        bubble.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay(number * 0.02f);
        return bubble.Node.Add(new shxqNumberPrefab { numberText = text, OnClicked = OnNumberClicked });
    }

    protected override void OnUpdate()
    {
        var isFirstLevel = gameManager.CurrentLevel == 1;
        var lowestNumber = numbers.FirstOrDefault();
        if (isFirstLevel && lowestNumber) ShowGuideHand(lowestNumber);
    }

    /// <summary>Removes the number if it is the lowest one left. Tapping any other number counts as a mistake.</summary>
    void OnNumberClicked(shxqNumberPrefab number)
    {
        if (number != numbers[0])
        {
            // The child may not have seen yet that the numbers are new, or that the previous tap was wrong.
            if (IsTapLate) return;
            number.MarkWrong();
            CoolDown(PenaltySeconds, Node);
            ExpectLateTaps(SlowestReaction);
            return;
        }

        number.MarkCorrect(Sounds.Pop); // The check mark outlives the bubble.
        number.Node.Destroy();
        numbers.RemoveAt(0);
        reminder.CountSuccess();
        if (numbers.Count > 0) numbers[0].StartFlashing();
        else CompleteLevel();
    }

    void CompleteLevel()
    {
        gameManager.CurrentLevel++;
        levelCompleteUI.Node.Show();
        levelCompleteUI.PunchScale();
        Win(next: Play);
    }
}
