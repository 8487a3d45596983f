namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>Fills the crate, row by row.</summary>
public sealed class yjzsgFruitSpawner : Component
{
    const int columns = 20, rows = 10;
    const float fruitSize = 82;

    /// <summary>Distance between neighbouring fruits, in points.</summary>
    static readonly Vector2 Step = new(92, 84);

    /// <param name="target">The kind to be found.</param>
    /// <param name="count">Number of fruits of that kind.</param>
    /// <param name="kinds">Number of kinds in the crate.</param>
    public void SpawnFruits(int target, int count, int kinds, Action<yjzsgFruit> clicked)
    {
        int[] fruit = [.. Enumerable.Repeat(target, count), .. Enumerable.Range(0, columns * rows - count).Select(_ => AnyBut(target, kinds))];
        Random.Shuffle(fruit);
        // Group the fruits by kind, so that they can be drawn in batches.
        foreach (var position in Enumerable.Range(0, fruit.Length).OrderBy(index => fruit[index])) SpawnFruit(fruit[position], position % columns, position / columns, clicked);
    }

    public void ClearAllFruits()
    {
        foreach (var fruit in Node.Children) fruit.Destroy();
    }

    int AnyBut(int target, int kinds) => (target + Random.Range(1, kinds)) % kinds;

    void SpawnFruit(int kind, int column, int row, Action<yjzsgFruit> clicked)
    {
        var position = new Vector2(column - (columns - 1) / 2f, (rows - 1) / 2f - row) * Step;
        var fruit = this.AddElement(Picture(Fruit.Kinds[kind], fruitSize)).At(position.X, position.Y);
        fruit.With(new yjzsgFruit { fruitType = kind, Clicked = clicked });
        fruit.Node.UniformScale = 0;
        fruit.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay((column + row) * 0.02f);
    }
}
