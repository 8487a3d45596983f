namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>Leads through the levels: in each the child finds all fruit of one kind before the time is up.</summary>
public sealed class yjzsgGameManager : Game
{
    /// <summary>Seconds until the result covers the crate: in them the last fruit arrives, or those that were missed show themselves.</summary>
    const float LastLook = 1, LookBack = 2;

    /// <summary>Seconds for a level.</summary>
    const float gameTime = 180;

    const int initialTargetCount = 5, targetCountIncrement = 2, maxTargetCount = 15;

    public yjzsgFruitSpawner spawner;
    public Node victoryPanel, failPanel;
    public Label remainingCountText, levelText;
    public Clock clock;
    public Picture targetFruitImage;

    int targetFruitType, fruitLeft;

    /// <summary>The one that a hand shows to who finds none.</summary>
    yjzsgFruit? example;

    public int Level { get; set; } = 1;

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
        example = spawner.Node.GetAll<yjzsgFruit>().Find(fruit => fruit.fruitType == targetFruitType);
    }

    protected override void OnUpdate() => Guide(example, after: 10);

    public static int GetAvailableFruitTypes(int level) => level <= 2 ? 4 : level <= 4 ? 6 : 8;

    void ShowRemaining() => remainingCountText.Text = $"剩余: {fruitLeft}";

    void OnFruitClicked(yjzsgFruit fruit)
    {
        if (!IsPlaying) return;
        if (fruit.fruitType != targetFruitType)
        {
            fruit.Refuse();
            return;
        }
        fruitLeft--;
        Collect(fruit);
        ShowRemaining();
        if (fruitLeft > 0) return;
        Level++;
        Win(victoryPanel, LastLook);
    }

    /// <summary>Lets a found fruit fly out of the crate to the picture of what is looked for.</summary>
    void Collect(yjzsgFruit fruit)
    {
        var node = fruit.Node;
        fruit.Destroy();
        node.StopTweens();
        node.Accept();
        node.SetParent(targetFruitImage.Node);
        node.MoveTo(Vector2.Zero, 0.5f).Ease(Ease.InOut).Then(() =>
        {
            targetFruitImage.Pop();
            node.Destroy();
        });
    }

    /// <summary>What was missed shows itself.</summary>
    void OnTimeUp()
    {
        foreach (var fruit in spawner.Node.GetAll<yjzsgFruit>().Where(fruit => fruit.fruitType == targetFruitType))
        {
            fruit.Node.BringToFront();
            fruit.Reveal(1.6f);
        }
        LoseUnlessRecord(failPanel, after: LookBack);
    }
}
