namespace Whale.Dichoptic.TurningRows;

/// <summary>Adds a row at the bottom every few seconds, and removes each row whose pictures all look the same.</summary>
public sealed class qpdIconSpawner : Component
{
    public const int RowLength = 10;

    /// <summary>Vertical position of the thorny rope that the pictures must not touch.</summary>
    public const float RopeY = 334;

    /// <summary>Seconds between rows.</summary>
    const float spawnInterval = 5;

    const float rowSpacing = 145;
    const float moveDuration = 0.3f;

    /// <summary>Vertical position of the lowest row.</summary>
    const float spawnY = -462;

    /// <summary>A row at or above this vertical position touches the rope.</summary>
    const float topY = 260;
    const int minRowCount = 3;

    public qpdGameManager game;

    readonly List<IconRow> rows = [];

    /// <summary>The first wrongly rotated picture in the highest row.</summary>
    public qpdIcon? Next => rows.FirstOrDefault()?.FirstWrong;

    /// <summary>Whether a round is running and the child can rotate pictures.</summary>
    public bool isSpawning { get; private set; }

    public void StartSpawning()
    {
        StopSpawning();
        isSpawning = true;
        CreateRow();
        Run(TimedSteps());
    }

    public void StopSpawning()
    {
        isSpawning = false;
        StopCoroutines();
        foreach (var row in Node.Children) row.Destroy();
        rows.Clear();
    }

    IEnumerator<Wait> TimedSteps()
    {
        while (true)
        {
            yield return Wait.Seconds(spawnInterval);
            if (AtRope() is { } late)
            {
                isSpawning = false;
                late.Shake(20, 0.6f);
                game.GameOver(late.FirstWrong);
                yield break;
            }
            Rise();
            CreateRow();
            if (AtRope() is { } warned)
            {
                Sound.Play(Sounds.Clock);
                warned.Shake(14).Delay(moveDuration);
            }
        }
    }

    /// <summary>Returns the row that touches the rope, or null.</summary>
    IconRow? AtRope() => rows.Find(row => HeightOf(row) >= topY);

    void Rise(float delay = 0)
    {
        foreach (var row in rows) Move(row, 1, Ease.Out, delay);
    }

    void Move(IconRow row, int steps, Func<float, float> ease, float delay)
    {
        row.Step += steps;
        row.StopTweens();
        row.MoveToLocal(new(0, HeightOf(row)), moveDuration).Ease(ease).Delay(delay);
    }

    static float HeightOf(IconRow row) => spawnY + row.Step * rowSpacing;

    void CreateRow(float delay = 0)
    {
        var row = this.AddElement(Drawing(new IconRow(), 1880, 138)).At(0, spawnY - rowSpacing);
        rows.Add(row);
        Move(row, 0, Ease.Out, delay);
        var right = Random.Range(0, qpdIcon.FullTurn);
        var indices = Enumerable.Range(0, RowLength).ToArray();
        Random.Shuffle(indices);
        for (var i = 0; i < RowLength; i++)
        {
            var isWrong = indices[i] < game.wrongDirectionCount;
            row.Add(i, new qpdIcon { picture = game.CurrentImage, direction = isWrong ? AnyBut(right) : right, spawner = this, row = row });
        }
    }

    /// <summary>
    /// Returns a random direction except <paramref name="direction"/> and its opposite, because a picture looks the same upside down.
    /// </summary>
    int AnyBut(int direction) => (direction + Random.Range(1, qpdIcon.HalfTurn) + Random.Range(0, 2) * qpdIcon.HalfTurn) % qpdIcon.FullTurn;

    public void CheckRowComplete(IconRow row)
    {
        if (!isSpawning || !rows.Contains(row) || !row.IsUniform) return;
        Sound.Play(Sounds.Right);
        rows.Remove(row);
        row.Vanish();
        game.AddScore(100);
        foreach (var above in rows.Where(other => other.Step > row.Step)) Move(above, -1, Ease.OutBounce, IconRow.VanishTime);
        if (rows.Count >= minRowCount) return;
        if (rows.Exists(other => other.Step == 0)) Rise(IconRow.VanishTime);
        CreateRow(IconRow.VanishTime);
    }
}
