namespace Whale.Shooters.BlockShooter;

/// <summary>Lets rows of blocks sink, some with a small number and some with the largest, and now and then a power-up.</summary>
public sealed class BlBlockManager : Component
{
    /// <summary>Of the small numbers.</summary>
    const int FirstSmallMaximum = 3, LastSmallMaximum = 6;

    /// <summary>Too large to be used up in time by who sprays any block, and how many blocks show it.</summary>
    const int LargeNumber = 10;
    const float LargeFraction = 0.4f;

    /// <summary>Of the first block above the whale, and by how much each next one is larger.</summary>
    const int FirstAboveWhale = 5;

    const int StepAboveWhale = 2;

    /// <summary>Units a second by which blocks fall faster each time, when their numbers have stopped growing.</summary>
    const float FallSpeedStep = 0.15f;

    /// <summary>They fill the screen between the buttons.</summary>
    const int blocksPerRow = 7;

    public const float blockSize = 1.9f;

    /// <summary>Seconds from row to row, and until the numbers grow.</summary>
    const float spawnInterval = 6.5f;

    const float blockValueIncreaseInterval = 33;

    /// <summary>Units a second, at first.</summary>
    public const float blockFallSpeed = 1.3f, powerUpFallSpeed = 1.6f;

    const float powerUpSpawnChance = 0.4f;

    public Template blockPrefab, powerUpPrefab;

    /// <summary>The largest of the small numbers.</summary>
    int maxBlockValue;

    /// <summary>The number of the next block above the whale.</summary>
    int valueAboveWhale;

    /// <summary>Units a second.</summary>
    public float FallSpeed { get; private set; }

    /// <summary>New things come from above the window.</summary>
    float SpawnHeight => VisibleArea.Window(World).Max.Y + 1;

    public void StartBlockSpawning()
    {
        (maxBlockValue, valueAboveWhale) = (FirstSmallMaximum, FirstAboveWhale);
        FallSpeed = blockFallSpeed;
        Every(spawnInterval, SpawnBlockRow, first: 0);
        Every(blockValueIncreaseInterval, GetHarder);
        Run(SpawnPowerUps());
    }

    void GetHarder()
    {
        if (maxBlockValue < LastSmallMaximum) maxBlockValue++;
        else FallSpeed += FallSpeedStep;
    }

    public void StopBlockSpawning()
    {
        CancelAll();
        StopCoroutines();
    }

    /// <summary>The middle of the column that is nearest to a place.</summary>
    public float ColumnAt(float x)
    {
        var first = (1 - blocksPerRow) / 2f;
        return (Math.Clamp(MathF.Round(x / blockSize - first), 0, blocksPerRow - 1) + first) * blockSize;
    }

    /// <summary>Above the whale comes a large number, soon too large to be used up in time: it has to look for a smaller one.</summary>
    void SpawnBlockRow()
    {
        var whale = World.Find<BlPlayerController>()!.Node.Position2D.X;
        for (var i = 0; i < blocksPerRow; i++)
        {
            var x = ColumnAt(float.NegativeInfinity) + i * blockSize;
            var number = MathF.Abs(x - whale) < blockSize / 2 ? valueAboveWhale : Random.Chance(LargeFraction) ? LargeNumber : Random.Range(1, maxBlockValue + 1);
            blockPrefab.Instantiate(Node, new(x, SpawnHeight, 0)).Get<BlBlock>()!.SetValue(number);
        }
        valueAboveWhale = Math.Min(valueAboveWhale + StepAboveWhale, LargeNumber);
    }

    IEnumerator<Wait> SpawnPowerUps()
    {
        while (true)
        {
            yield return Wait.Seconds(Random.Chance(0.5f) ? 3 : 6);
            if (!Random.Chance(powerUpSpawnChance)) continue;
            var x = ColumnAt(Random.Range(-1f, 1) * blocksPerRow * blockSize / 2);
            powerUpPrefab.Instantiate(Node, new(x, SpawnHeight, 0)).Get<BlPowerUp>()!.SetType(Random.Pick(Enum.GetValues<PowerUpType>()));
        }
    }
}
