namespace Whale.Shooters.BlockShooter;

/// <summary>
/// Creates rows of sinking blocks, and sometimes a power-up. Each hit lowers the number on a block, and at 0 the block bursts.
/// </summary>
public sealed class BlBlockManager : Component
{
    public const float blockSize = 1.9f;

    /// <summary>Units per second.</summary>
    public const float blockFallSpeed = 1.3f;

    /// <summary>Units per second.</summary>
    public const float powerUpFallSpeed = 1.6f;

    /// <summary>Highest number on the blocks at the start of a round.</summary>
    const int InitialMaxValue = 5;

    /// <summary>Highest number on the blocks late in a round. Such a block reaches the whale before it is destroyed.</summary>
    const int FinalMaxValue = 10;

    /// <summary>Number of blocks in a row. A row fills the space between the left and the right button.</summary>
    const int blocksPerRow = 7;

    /// <summary>Position of the leftmost column, in columns from the middle of the screen. Negative, because it is on the left.</summary>
    const float FirstColumn = (1 - blocksPerRow) / 2f;

    /// <summary>Seconds between two rows of blocks.</summary>
    const float spawnInterval = 6.5f;

    /// <summary>
    /// Seconds after which new blocks may need one more hit. With 20 s, players who never look at the numbers would score almost as much as
    /// a child.
    /// </summary>
    const float blockValueIncreaseInterval = 10;

    const float powerUpSpawnChance = 0.4f;

    public Template blockPrefab, powerUpPrefab;

    /// <summary>Numbers on new blocks range from 1 to this value.</summary>
    int maxBlockValue;

    /// <summary>Vertical position just above the window, where blocks and power-ups appear.</summary>
    float SpawnY => VisibleArea.Window(World).Max.Y + 1;

    public void StartBlockSpawning()
    {
        maxBlockValue = InitialMaxValue;
        Every(spawnInterval, SpawnBlockRow, firstDelay: 0);
        Every(blockValueIncreaseInterval, IncreaseMaxValue);
        Run(SpawnPowerUps());
    }

    public void StopBlockSpawning()
    {
        CancelCalls();
        StopCoroutines();
    }

    void IncreaseMaxValue() => maxBlockValue = Math.Min(maxBlockValue + 1, FinalMaxValue);

    void SpawnBlockRow()
    {
        for (var i = 0; i < blocksPerRow; i++)
        {
            var x = FirstColumn * blockSize + i * blockSize;
            var block = blockPrefab.Instantiate(Node, new(x, SpawnY, 0));
            var randomValue = Random.Range(1, maxBlockValue + 1);
            block.Get<BlBlock>()!.SetValue(randomValue);
        }
    }

    /// <summary>Returns the block with the smallest number in the next row above the whale, or null if there is none.</summary>
    public BlBlock? FindWeakestBlock()
    {
        const float minY = -2.4f; // Lower blocks are already passing the whale.
        return Node.GetAllInChildren<BlBlock>()
            .Where(block => block.Node.Position2D.Y > minY)
            .OrderBy(block => block.Node.Position2D.Y)
            .ThenBy(block => block.value)
            .FirstOrDefault();
    }

    IEnumerator<Wait> SpawnPowerUps()
    {
        while (true)
        {
            var secondsToNextChance = Random.Chance(0.5f) ? 3 : 6;
            yield return Wait.Seconds(secondsToNextChance);
            if (Random.Chance(powerUpSpawnChance)) SpawnPowerUp();
        }
    }

    void SpawnPowerUp()
    {
        var randomX = Random.Range(-1f, 1) * blocksPerRow * blockSize / 2;
        var columnX = NearestColumnX(randomX); // Each column is equally likely.
        var powerUp = powerUpPrefab.Instantiate(Node, new(columnX, SpawnY, 0));
        var type = Random.Pick(Enum.GetValues<PowerUpType>());
        powerUp.Get<BlPowerUp>()!.SetType(type);
    }

    /// <summary>Returns the horizontal position of the column nearest to x.</summary>
    public float NearestColumnX(float x)
    {
        var index = Math.Clamp(MathF.Round(x / blockSize - FirstColumn), 0, blocksPerRow - 1);
        return (index + FirstColumn) * blockSize;
    }
}
