namespace Whale.Shooters.BlockShooter;

/// <summary>
/// Creates rows of sinking blocks, and sometimes a power-up. Each hit lowers the number on a block, and at 0 the block bursts.
/// </summary>
public sealed class BlBlockManager : Component
{
    /// <summary>With this <see cref="blockSize"/>, the blocks are as large as their template.</summary>
    const float TemplateBlockSize = 1.9f;

    /// <summary>
    /// Highest number on the blocks late in a round. Such a block bursts just above the whale, if the whale sprays it from the start.
    /// </summary>
    const int FinalMaxValue = 10;

    /// <summary>Units per second.</summary>
    public float blockFallSpeed = 1.3f;

    /// <summary>Units per second.</summary>
    public float powerUpFallSpeed = 1.6f;

    /// <summary>
    /// Number of blocks in a row. Seven fill the space between the left and the right button. If there are more, make them smaller.
    /// </summary>
    public int blocksPerRow = 7;

    /// <summary>Width of a block with its margin. Below 1.2, the whale doesn't fit into a gap in a row.</summary>
    public float blockSize = TemplateBlockSize;

    /// <summary>Additional space between two blocks.</summary>
    public float blockSpacing;

    /// <summary>Smallest number on new blocks.</summary>
    public int minBlockValue = 1;

    /// <summary>Highest number on new blocks at the start of a round, up to 10.</summary>
    public int maxBlockValue = 5;

    /// <summary>Seconds between two rows of blocks.</summary>
    public float spawnInterval = 6.5f;

    /// <summary>
    /// Seconds after which new blocks may need one more hit. With 20 s, players who never look at the numbers would score almost as much as
    /// a child.
    /// </summary>
    public float blockValueIncreaseInterval = 10;

    /// <summary>Probability that a power-up appears. The game decides this every 3 or 6 seconds.</summary>
    public float powerUpSpawnChance = 0.4f;

    public Template blockPrefab, powerUpPrefab;

    /// <summary>Highest number on new blocks now.</summary>
    int currentMaxValue;

    /// <summary>Scale of the blocks.</summary>
    public float BlockScale => blockSize / TemplateBlockSize;

    /// <summary>Distance between the centres of two neighbouring columns.</summary>
    public float ColumnWidth => blockSize + blockSpacing;

    /// <summary>Position of the leftmost column, in columns from the middle of the screen. Negative, because it is on the left.</summary>
    float FirstColumn => (1 - blocksPerRow) / 2f;

    /// <summary>Vertical position just above the window, where blocks and power-ups appear.</summary>
    float SpawnY => VisibleArea.Window(World).Max.Y + 1;

    public void StartBlockSpawning()
    {
        currentMaxValue = maxBlockValue;
        Every(spawnInterval, SpawnBlockRow, firstDelay: 0);
        Every(blockValueIncreaseInterval, IncreaseMaxValue);
        Run(SpawnPowerUps());
    }

    public void StopBlockSpawning()
    {
        CancelCalls();
        StopCoroutines();
    }

    void IncreaseMaxValue() => currentMaxValue = Math.Min(currentMaxValue + 1, FinalMaxValue);

    void SpawnBlockRow()
    {
        for (var i = 0; i < blocksPerRow; i++)
        {
            var x = FirstColumn * ColumnWidth + i * ColumnWidth;
            var block = blockPrefab.Instantiate(Node, new(x, SpawnY, 0));
            block.UniformScale = BlockScale;
            var randomValue = Random.Range(minBlockValue, currentMaxValue + 1);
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
        var randomX = Random.Range(-1f, 1) * blocksPerRow * ColumnWidth / 2;
        var columnX = NearestColumnX(randomX); // Each column is equally likely.
        var powerUp = powerUpPrefab.Instantiate(Node, new(columnX, SpawnY, 0));
        var type = Random.Pick(Enum.GetValues<PowerUpType>());
        powerUp.Get<BlPowerUp>()!.SetType(type);
    }

    /// <summary>Returns the horizontal position of the column nearest to x.</summary>
    public float NearestColumnX(float x)
    {
        var index = Math.Clamp(MathF.Round(x / ColumnWidth - FirstColumn), 0, blocksPerRow - 1);
        return (index + FirstColumn) * ColumnWidth;
    }
}
