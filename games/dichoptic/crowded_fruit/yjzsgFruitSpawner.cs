namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>Fills the crate, row by row.</summary>
public sealed class yjzsgFruitSpawner : Component
{
    const int columns = 20;
    const int rows = 10;
    const float fruitSize = 82;

    /// <summary>Distance between neighbouring fruits, in points.</summary>
    static readonly Vector2 Step = new(92, 84);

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
        const float middleColumn = (columns - 1) / 2f;
        const float middleRow = (rows - 1) / 2f;
        var position = new Vector2(column - middleColumn, middleRow - row) * Step;
        var fruit = this.AddElement(Picture(Fruit.Kinds[kind], fruitSize)).At(position.X, position.Y);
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
