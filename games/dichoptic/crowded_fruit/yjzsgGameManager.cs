namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>Runs one level after another. In each, the child has to find all fruit of one kind before the time is up.</summary>
public sealed class yjzsgGameManager : Game
{
    /// <summary>Seconds between a win and the result page.</summary>
    const float LastLook = 1;

    /// <summary>After a loss, the missed fruit is highlighted for this many seconds before the result page opens.</summary>
    const float LookBack = 2;

    /// <summary>Time limit for a level, in seconds.</summary>
    const float gameTime = 180;

    const int initialTargetCount = 5, targetCountIncrement = 2, maxTargetCount = 15;

    public yjzsgFruitSpawner spawner;
    public Node victoryPanel, failPanel;
    public Label remainingCountText, levelText;
    public RoundTimer clock;
    public Picture targetFruitImage;

    int targetFruitType, fruitLeft;

    /// <summary>The fruit that the guide hand points at if the child finds none.</summary>
    yjzsgFruit? example;

    public int Level { get; set; } = 1;

    /// <summary>Starts again with the first level.</summary>
    public void StartGame()
    {
        Level = 1;
        Play();
    }

    protected override void ResetRound() => spawner.ClearAllFruits();

    protected override void Begin()
    {
        var kinds = GetAvailableFruitTypes(Level);
        targetFruitType = Random.Range(0, kinds);
        fruitLeft = Math.Min(initialTargetCount + targetCountIncrement * (Level - 1), maxTargetCount);
        levelText.Text = $"第 {Level} 关";
        targetFruitImage.Art = Fruit.Kinds[targetFruitType];
        ShowRemaining();
        clock.Begin(gameTime, OnTimeUp);
        spawner.SpawnFruits(targetFruitType, fruitLeft, kinds, OnFruitClicked);
        example = spawner.Node.GetAllInChildren<yjzsgFruit>().Find(fruit => fruit.fruitType == targetFruitType);
    }

    protected override void OnUpdate() => ShowGuideHand(example, idleSeconds: 10);

    public static int GetAvailableFruitTypes(int level) => level <= 2 ? 4 : level <= 4 ? 6 : 8;

    void ShowRemaining() => remainingCountText.Text = $"剩余: {fruitLeft}";

    void OnFruitClicked(yjzsgFruit fruit)
    {
        if (!IsPlaying) return;
        if (fruit.fruitType != targetFruitType)
        {
            fruit.MarkWrong();
            return;
        }
        fruitLeft--;
        Collect(fruit);
        ShowRemaining();
        if (fruitLeft > 0) return;
        Level++;
        Win(victoryPanel, LastLook);
    }

    /// <summary>Moves a found fruit to the picture that shows which fruit to look for.</summary>
    void Collect(yjzsgFruit fruit)
    {
        var node = fruit.Node;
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
        foreach (var fruit in spawner.Node.GetAllInChildren<yjzsgFruit>().Where(fruit => fruit.fruitType == targetFruitType))
        {
            fruit.Node.BringToFront();
            fruit.GrowTo(1.6f);
        }
        LoseUnlessRecord(failPanel, after: LookBack);
    }
}
