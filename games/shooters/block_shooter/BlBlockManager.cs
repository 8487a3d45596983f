namespace Whale.Shooters.BlockShooter;

/// <summary>
/// Creates rows of sinking blocks, and sometimes a power-up. Each hit lowers the number on a block, and at 0 the block bursts.
/// </summary>
public sealed class BlBlockManager : Component
{
    public const float blockSize = 1.9f;

    /// <summary>Speed of the blocks at the start of a round, in units per second. Later the blocks get faster.</summary>
    public const float blockFallSpeed = 1.3f;

    /// <summary>Units per second.</summary>
    public const float powerUpFallSpeed = 1.6f;

    /// <summary>At the start of a round, weak blocks need up to this many hits.</summary>
    const int InitialMaxValue = 3;

    /// <summary>Late in a round, weak blocks need up to this many hits.</summary>
    const int FinalMaxValue = 6;

    /// <summary>Number on strong blocks. They usually reach the whale before they are destroyed.</summary>
    const int StrongBlockValue = 10;

    /// <summary>Fraction of the blocks that are strong.</summary>
    const float StrongBlockFraction = 0.4f;

    /// <summary>Number on the first block that appears above the whale.</summary>
    const int InitialValueAboveWhale = 5;

    /// <summary>In each new row, the block above the whale needs this many more hits than in the row before.</summary>
    const int ValueStepAboveWhale = 2;

    /// <summary>Late in a round, each increase in difficulty makes the blocks faster by this many units per second.</summary>
    const float FallSpeedStep = 0.15f;

    /// <summary>Highest speed of the blocks in units per second. If they were faster, a child couldn't destroy one in time.</summary>
    const float MaxFallSpeed = 2;

    /// <summary>Number of blocks in a row. A row fills the space between the left and the right button.</summary>
    const int blocksPerRow = 7;

    /// <summary>Position of the leftmost column, in columns from the middle of the screen. Negative, because it is on the left.</summary>
    const float FirstColumn = (1 - blocksPerRow) / 2f;

    /// <summary>Seconds between two rows of blocks.</summary>
    const float spawnInterval = 6.5f;

    /// <summary>Seconds between difficulty increases.</summary>
    const float blockValueIncreaseInterval = 33;

    const float powerUpSpawnChance = 0.4f;

    public Template blockPrefab, powerUpPrefab;

    /// <summary>Numbers on new weak blocks range from 1 to this value.</summary>
    int maxBlockValue;

    /// <summary>In the next row of blocks, the block directly above the whale gets this number.</summary>
    int valueAboveWhale;

    /// <summary>Speed of the blocks in units per second.</summary>
    public float FallSpeed { get; private set; }

    /// <summary>Vertical position just above the window, where blocks and power-ups appear.</summary>
    float SpawnY => VisibleArea.Window(World).Max.Y + 1;

    public void StartBlockSpawning()
    {
        maxBlockValue = InitialMaxValue;
        valueAboveWhale = InitialValueAboveWhale;
        FallSpeed = blockFallSpeed;
        Every(spawnInterval, SpawnBlockRow, firstDelay: 0);
        Every(blockValueIncreaseInterval, IncreaseDifficulty);
        Run(SpawnPowerUps());
    }

    public void StopBlockSpawning()
    {
        CancelCalls();
        StopCoroutines();
    }

    void IncreaseDifficulty()
    {
        if (maxBlockValue < FinalMaxValue) maxBlockValue++;
        else FallSpeed = MathF.Min(FallSpeed + FallSpeedStep, MaxFallSpeed);
    }

    /// <summary>
    /// Creates a row of blocks. Each new row has a stronger block above the whale, so that a player who never moves loses.
    /// </summary>
    void SpawnBlockRow()
    {
        var whaleX = World.Find<BlPlayerController>()!.Node.Position2D.X;
        for (var i = 0; i < blocksPerRow; i++)
        {
            var x = FirstColumn * blockSize + i * blockSize;
            var isAboveWhale = MathF.Abs(x - whaleX) < blockSize / 2;
            var value = isAboveWhale ? valueAboveWhale : RandomValue();
            var block = blockPrefab.Instantiate(Node, new(x, SpawnY, 0));
            block.Get<BlBlock>()!.SetValue(value);
        }
        valueAboveWhale = Math.Min(valueAboveWhale + ValueStepAboveWhale, StrongBlockValue);
    }

    int RandomValue() => Random.Chance(StrongBlockFraction) ? StrongBlockValue : Random.Range(1, maxBlockValue + 1);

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
