namespace Whale.Shooters.BlockShooter;

/// <summary>
/// Creates rows of sinking blocks, and sometimes a power-up. Each hit lowers the number on a block, and at 0 the block bursts.
/// </summary>
public sealed class BlBlockManager : Component
{
    /// <summary>At the start of a round, weak blocks need up to this many hits.</summary>
    const int FirstMaximum = 3;

    /// <summary>Late in a round, weak blocks need up to this many hits.</summary>
    const int LastMaximum = 6;

    /// <summary>Blocks that need this many hits usually reach the whale before they are destroyed.</summary>
    const int LargeNumber = 10;

    /// <summary>Fraction of the blocks that have the number <see cref="LargeNumber"/>.</summary>
    const float LargeFraction = 0.4f;

    /// <summary>Number on the first block that appears above the whale.</summary>
    const int FirstAboveWhale = 5;

    /// <summary>In each new row, the block above the whale needs this many more hits than in the row before.</summary>
    const int StepAboveWhale = 2;

    /// <summary>Late in a round, each increase in difficulty makes the blocks faster by this many units per second.</summary>
    const float FallSpeedStep = 0.15f;

    /// <summary>Number of blocks in a row. A row fills the space between the left and the right button.</summary>
    const int blocksPerRow = 7;

    public const float blockSize = 1.9f;

    /// <summary>Seconds between two rows of blocks.</summary>
    const float spawnInterval = 6.5f;

    /// <summary>Seconds between difficulty increases.</summary>
    const float blockValueIncreaseInterval = 33;

    /// <summary>Units per second. Later the blocks get faster.</summary>
    public const float blockFallSpeed = 1.3f, powerUpFallSpeed = 1.6f;

    const float powerUpSpawnChance = 0.4f;

    public Template blockPrefab, powerUpPrefab;

    /// <summary>Random numbers on new blocks range from 1 to this value.</summary>
    int maxBlockValue;

    /// <summary>In the next row of blocks, the block directly above the whale gets this number.</summary>
    int valueAboveWhale;

    /// <summary>Speed of the blocks in units per second.</summary>
    public float FallSpeed { get; private set; }

    /// <summary>Height just above the window, where blocks and power-ups appear.</summary>
    float SpawnHeight => VisibleArea.Window(World).Max.Y + 1;

    public void StartBlockSpawning()
    {
        (maxBlockValue, valueAboveWhale) = (FirstMaximum, FirstAboveWhale);
        FallSpeed = blockFallSpeed;
        Every(spawnInterval, SpawnBlockRow, first: 0);
        Every(blockValueIncreaseInterval, GetHarder);
        Run(SpawnPowerUps());
    }

    void GetHarder()
    {
        if (maxBlockValue < LastMaximum) maxBlockValue++;
        else FallSpeed += FallSpeedStep;
    }

    public void StopBlockSpawning()
    {
        CancelCalls();
        StopCoroutines();
    }

    /// <summary>Returns the centre of the column nearest to a position.</summary>
    public float ColumnAt(float x)
    {
        var first = (1 - blocksPerRow) / 2f;
        return (Math.Clamp(MathF.Round(x / blockSize - first), 0, blocksPerRow - 1) + first) * blockSize;
    }

    /// <summary>
    /// Creates a row of blocks. Each new row has a stronger block above the whale, so that a player who never moves loses.
    /// </summary>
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
