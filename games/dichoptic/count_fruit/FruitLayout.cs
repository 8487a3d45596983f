namespace Whale.Dichoptic.CountFruit;

/// <summary>Positions for each number of apples, arranged so that a child can count them at a glance.</summary>
static class FruitLayout
{
    /// <summary>If there are more than ten apples, this many hang in each row. The lowest row may have fewer.</summary>
    const int RowLength = 5;

    static readonly Vector2[][] Positions =
    [
        [new(0, 0)],
        [new(-100, 0), new(100, 0)],
        [new(-100, 60), new(100, 60), new(0, -60)],
        [new(-100, 100), new(100, 100), new(-100, -100), new(100, -100)],
        [new(-100, 100), new(100, 100), new(-100, -100), new(100, -100), new(0, 0)],
        [new(-130, 100), new(0, 100), new(130, 100), new(-130, -100), new(0, -100), new(130, -100)],
        [new(-130, 120), new(0, 120), new(130, 120), new(-130, -120), new(0, -120), new(130, -120), new(0, 0)],
        [new(-130, 120), new(0, 120), new(130, 120), new(-130, 0), new(130, 0), new(-130, -120), new(0, -120), new(130, -120)],
        [new(-130, 120), new(0, 120), new(130, 120), new(-130, 0), new(0, 0), new(130, 0), new(-130, -120), new(0, -120), new(130, -120)],
        [new(-180, 120), new(-60, 120), new(60, 120), new(180, 120), new(-180, 0), new(-60, 0), new(60, 0), new(180, 0), new(-100, -120), new(100, -120)],
    ];

    /// <param name="radius">Half the width of the rows if there are more than ten apples.</param>
    public static Vector2[] Of(int count, float radius)
    {
        var hasFixedLayout = count <= Positions.Length;
        return hasFixedLayout ? Positions[count - 1] : Rows(count, radius);
    }

    static Vector2[] Rows(int count, float radius)
    {
        var distance = 2 * radius / (RowLength - 1);
        var rowCount = (count + RowLength - 1) / RowLength; // rounded up
        var topLeft = new Vector2(-radius, (rowCount - 1) * distance / 2);
        return [.. Enumerable.Range(0, count).Select(PositionOf)];

        Vector2 PositionOf(int index)
        {
            var (row, column) = Math.DivRem(index, RowLength);
            return topLeft + new Vector2(column, -row) * distance;
        }
    }
}
