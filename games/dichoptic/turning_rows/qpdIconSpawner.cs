namespace Whale.Dichoptic.TurningRows;

/// <summary>Adds a row at the bottom every few seconds, and removes each row whose pictures all look the same.</summary>
public sealed class qpdIconSpawner : Component
{
    /// <summary>Number of pictures in a row.</summary>
    public const int RowLength = 10;

    public const int PointsPerRow = 100;

    /// <summary>Vertical position of the thorny rope that the pictures must not touch.</summary>
    public const float RopeY = 334;

    /// <summary>Vertical distance between neighbouring rows.</summary>
    const float rowSpacing = 145;

    /// <summary>Vertical position of the lowest row.</summary>
    const float spawnY = -462;

    /// <summary>
    /// A row touches the rope if the middle of the row is at this vertical position or above. <see cref="RopeY"/> is higher, because the
    /// upper edge of the row touches first.
    /// </summary>
    const float topY = 260;

    /// <summary>Seconds between rows.</summary>
    public float spawnInterval = 5;

    /// <summary>Seconds that a row takes to move up or down.</summary>
    public float moveDuration = 0.3f;

    /// <summary>If fewer rows than this are left, the next one appears early.</summary>
    public int minRowCount = 3;

    /// <summary>Speed at which a tapped picture turns, in degrees per second.</summary>
    public float rotationSpeed = 200;

    public qpdGameManager game;

    /// <summary>All rows, the oldest and highest first.</summary>
    readonly List<IconRow> rows = [];

    /// <summary>The picture that the child should rotate next: the first wrong one in the highest row.</summary>
    public qpdIcon? NextWrongIcon => rows.FirstOrDefault()?.FirstWrongIcon;

    /// <summary>Despite the name, whether a round is running and the child can rotate pictures.</summary>
    public bool isSpawning { get; private set; }

    public void StartSpawning()
    {
        StopSpawning();
        isSpawning = true;
        CreateRow();
        Run(AddRows());
    }

    public void StopSpawning()
    {
        isSpawning = false;
        StopCoroutines();
        foreach (var row in Node.Children) row.Destroy();
        rows.Clear();
    }

    /// <summary>Adds a row every few seconds, and moves the others up. Ends the round if a row still touches the rope by then.</summary>
    IEnumerator<Wait> AddRows()
    {
        while (true)
        {
            yield return Wait.Seconds(spawnInterval);
            if (FindRowAtRope() is { } lostRow)
            {
                isSpawning = false;
                lostRow.Shake(20, 0.6f);
                game.GameOver(lostRow.FirstWrongIcon);
                yield break;
            }

            RaiseRows();
            CreateRow();
            if (FindRowAtRope() is { } endangeredRow)
            {
                Sound.Play(Sounds.Clock);
                endangeredRow.Shake(14).Delay(moveDuration);
            }
        }
    }

    /// <summary>Returns the row that touches the rope, or null.</summary>
    IconRow? FindRowAtRope() => rows.Find(row => YOf(row) >= topY);

    void RaiseRows(float delay = 0)
    {
        foreach (var row in rows) Move(row, steps: 1, Ease.Out, delay);
    }

    /// <param name="steps">Number of positions to move up, negative to move down.</param>
    void Move(IconRow row, int steps, Func<float, float> ease, float delay)
    {
        row.HeightIndex += steps;
        SlideToHeight(row, ease, delay);
        game.ExpectLateTaps(delay + Game.SlowestReaction);
    }

    /// <summary>Moves a row from where it is to the position that belongs to its height index.</summary>
    void SlideToHeight(IconRow row, Func<float, float> ease, float delay)
    {
        row.StopTweens();
        row.MoveToLocal(new(0, YOf(row)), moveDuration).Ease(ease).Delay(delay);
    }

    /// <summary>Returns the vertical position of a row, or the one to which it is moving.</summary>
    static float YOf(IconRow row) => spawnY + row.HeightIndex * rowSpacing;

    void CreateRow(float delay = 0)
    {
        // The row starts below the lowest position and moves up to it.
        var row = this.AddElement(Drawing(new IconRow(), 1880, 138)).At(0, spawnY - rowSpacing);
        rows.Add(row);
        SlideToHeight(row, Ease.Out, delay);

        var correctDirection = Random.Range(0, qpdIcon.TapsPerTurn);
        // Each slot gets a random rank. The slots with the lowest ranks get the wrong pictures.
        var ranks = Enumerable.Range(0, RowLength).ToArray();
        Random.Shuffle(ranks);
        for (var slot = 0; slot < RowLength; slot++)
        {
            var isWrong = ranks[slot] < game.wrongDirectionCount;
            var direction = isWrong ? RandomWrongDirection(correctDirection) : correctDirection;
            row.Add(slot, new qpdIcon { picture = game.CurrentImage, direction = direction, spawner = this, row = row });
        }
    }

    /// <summary>
    /// Returns a random direction except the correct one and its opposite, because a picture looks the same upside down.
    /// </summary>
    int RandomWrongDirection(int correctDirection)
    {
        var taps = Random.Range(1, qpdIcon.TapsPerHalfTurn);
        var isUpsideDown = Random.Range(0, 2) == 1;
        if (isUpsideDown) taps += qpdIcon.TapsPerHalfTurn;
        return (correctDirection + taps) % qpdIcon.TapsPerTurn;
    }

    /// <summary>Removes the row if all its pictures look the same. The rows above it move down.</summary>
    public void CheckRowComplete(IconRow row)
    {
        // Another picture of the row may have completed it already.
        var isThere = isSpawning && rows.Contains(row);
        if (!isThere || !row.IsUniform) return;

        Sound.Play(Sounds.Right);
        rows.Remove(row);
        row.Vanish();
        game.AddScore(PointsPerRow);
        var rowsAbove = rows.Where(other => other.HeightIndex > row.HeightIndex);
        foreach (var rowAbove in rowsAbove) Move(rowAbove, steps: -1, Ease.OutBounce, IconRow.VanishSeconds);

        if (rows.Count >= minRowCount) return;
        // The next row appears early. If the lowest position is taken, all rows move up instead of down.
        var isLowestPositionTaken = rows.Exists(other => other.HeightIndex == 0);
        if (isLowestPositionTaken) RaiseRows(IconRow.VanishSeconds);
        CreateRow(IconRow.VanishSeconds);
    }
}
