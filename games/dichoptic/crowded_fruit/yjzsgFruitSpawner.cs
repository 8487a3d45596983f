namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>Fills the crate, row by row.</summary>
public sealed class yjzsgFruitSpawner : Component
{
    /// <summary>Thickness of the crate's wooden rim, in points.</summary>
    const float RimThickness = 20;

    public int columns = 20;
    public int rows = 10;

    // Size of a fruit, and the gaps between neighbouring fruits, in points. All are scaled down if the grid doesn't fit into the crate.
    public float fruitSize = 82;
    public Vector2 spacing = new(10, 2);

    /// <summary>Scale of the grid. It is below 1 if the grid wouldn't fit into the crate otherwise.</summary>
    float GridScale
    {
        get
        {
            var gridSize = new Vector2(columns, rows) * CellSize - spacing;
            var availableSize = Node.Get<Crate>()!.Size - new Vector2(2 * RimThickness);
            var largestScale = availableSize / gridSize;
            return MathF.Min(1, MathF.Min(largestScale.X, largestScale.Y));
        }
    }

    Vector2 CellSize => spacing + new Vector2(fruitSize);

    /// <param name="targetKind">The kind to be found.</param>
    /// <param name="targetCount">Number of fruits of that kind.</param>
    /// <param name="kindCount">Number of kinds in the crate.</param>
    public void SpawnFruits(int targetKind, int targetCount, int kindCount, Action<yjzsgFruit> clicked)
    {
        var kinds = new int[columns * rows];
        for (var i = 0; i < kinds.Length; i++)
        {
            var isTarget = i < targetCount;
            kinds[i] = isTarget ? targetKind : RandomOtherKind(targetKind, kindCount);
        }
        Random.Shuffle(kinds);

        // Group the fruits by kind, so that they can be drawn in batches.
        var cellsByKind = Enumerable.Range(0, kinds.Length).OrderBy(cell => kinds[cell]);
        foreach (var cell in cellsByKind) SpawnFruit(kinds[cell], column: cell % columns, row: cell / columns, clicked);
    }

    /// <summary>Returns any kind except this one.</summary>
    int RandomOtherKind(int kind, int kindCount) => (kind + Random.Range(1, kindCount)) % kindCount;

    void SpawnFruit(int kind, int column, int row, Action<yjzsgFruit> clicked)
    {
        var middleColumn = (columns - 1) / 2f;
        var middleRow = (rows - 1) / 2f;
        var position = new Vector2(column - middleColumn, middleRow - row) * CellSize * GridScale;
        var fruit = this.AddElement(Picture(Fruit.Kinds[kind], fruitSize * GridScale)).At(position.X, position.Y);
        fruit.Node.Add(new yjzsgFruit { fruitType = kind, Clicked = clicked });
        // The fruits appear one after the other, beginning in the top left corner.
        fruit.Node.UniformScale = 0;
        fruit.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay((column + row) * 0.02f);
    }

    public void ClearAllFruits()
    {
        foreach (var fruit in Node.Children) fruit.Destroy();
    }
}
