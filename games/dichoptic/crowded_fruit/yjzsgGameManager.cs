namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>Runs one level after another. In each, the child has to find all fruit of one kind before the time is up.</summary>
public sealed class yjzsgGameManager : Game
{
    /// <summary>Seconds between a win and the result page.</summary>
    const float WinDelay = 1;

    /// <summary>After a loss, the missed fruit is highlighted for this many seconds before the result page opens.</summary>
    const float LossDelay = 2;

    /// <summary>Time limit for a level, in seconds.</summary>
    public float gameTime = 180;

    /// <summary>Number of fruits to find in the first level.</summary>
    public int initialTargetCount = 5;

    /// <summary>Each level has this many fruits more to find than the previous one.</summary>
    public int targetCountIncrement = 2;

    /// <summary>Largest number of fruits to find in a level.</summary>
    public int maxTargetCount = 15;

    public yjzsgFruitSpawner spawner;
    public Node victoryPanel, failPanel;
    public Label remainingCountText, levelText;
    public RoundClock clock;

    /// <summary>The picture that shows which fruit to look for.</summary>
    public Picture targetFruitImage;

    /// <summary>The kind of fruit to find, as an index in <see cref="Fruit.Kinds"/>.</summary>
    int targetFruitType;

    /// <summary>Number of fruits that the child still has to find.</summary>
    int remainingCount;

    /// <summary>
    /// The fruit that the guide hand points at if the child finds none. Once the child has found this fruit, the hand no longer appears in
    /// the level.
    /// </summary>
    yjzsgFruit? guidedFruit;

    public int Level { get; set; } = 1;

    /// <summary>Number of fruits to find in this level. In a small crate, these are at most half of the fruits.</summary>
    int TargetCount
    {
        get
        {
            var count = Math.Min(initialTargetCount + targetCountIncrement * (Level - 1), maxTargetCount);
            return Math.Min(count, spawner.columns * spawner.rows / 2);
        }
    }

    protected override SoundClip RoundMusic => Tunes.Detective;

    /// <summary>Starts again with the first level.</summary>
    public void StartGame()
    {
        Level = 1;
        Play();
    }

    protected override void ResetRound() => spawner.ClearAllFruits();

    protected override void Begin()
    {
        var kindCount = GetAvailableFruitTypes(Level);
        targetFruitType = Random.Range(0, kindCount);
        remainingCount = TargetCount;
        levelText.Text = $"第 {Level} 关";
        targetFruitImage.Art = Fruit.Kinds[targetFruitType];
        ShowRemaining();
        clock.Begin(gameTime, OnTimeUp);
        spawner.SpawnFruits(targetFruitType, remainingCount, kindCount, OnFruitClicked);
        guidedFruit = FindTargetFruits().First();
        ExpectLateTaps(SlowestReaction);
    }

    /// <summary>Returns the number of different kinds of fruit in a level.</summary>
    public static int GetAvailableFruitTypes(int level) => level switch
    {
        <= 2 => 4,
        <= 4 => 6,
        _ => 8,
    };

    /// <summary>Returns the fruits that the child still has to find.</summary>
    IEnumerable<yjzsgFruit> FindTargetFruits() =>
        spawner.Node.GetAllInChildren<yjzsgFruit>().Where(fruit => fruit.fruitType == targetFruitType);

    protected override void OnUpdate()
    {
        if (guidedFruit) ShowGuideHand(guidedFruit, idleSeconds: 10);
    }

    void OnFruitClicked(yjzsgFruit fruit)
    {
        if (!IsPlaying) return;
        if (fruit.fruitType != targetFruitType)
        {
            // Many children tap the button for the next level several times. They don't mean the fruit that has appeared in its place.
            if (!IsTapLate) fruit.MarkWrong();
            return;
        }

        remainingCount--;
        Collect(fruit);
        ShowRemaining();
        if (remainingCount > 0) return;
        Level++;
        Win(victoryPanel, WinDelay);
    }

    void ShowRemaining() => remainingCountText.Text = $"剩余: {remainingCount}";

    /// <summary>Moves a found fruit to the picture that shows which fruit to look for.</summary>
    void Collect(yjzsgFruit fruit)
    {
        var node = fruit.Node;
        // Without its component, the fruit can't be tapped again.
        fruit.Destroy();
        node.StopTweens();
        node.MarkCorrect();
        node.SetParent(targetFruitImage.Node);
        node.MoveToLocal(Vector2.Zero, 0.5f).Ease(Ease.InOut).Then(() =>
        {
            targetFruitImage.PunchScale();
            node.Destroy();
        });
    }

    /// <summary>Highlights the fruit that the child has missed.</summary>
    void OnTimeUp()
    {
        foreach (var fruit in FindTargetFruits())
        {
            fruit.Node.BringToFront();
            fruit.GrowTo(1.6f);
        }
        Lose(failPanel, after: LossDelay);
    }
}
