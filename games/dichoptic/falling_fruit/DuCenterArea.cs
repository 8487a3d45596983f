namespace Whale.Dichoptic.FallingFruit;

/// <summary>
/// The bowl into which the fruit falls. It accepts only the kind of fruit that the child chose last, and nothing before the first choice.
/// </summary>
public sealed class DuCenterArea : Component
{
    /// <summary>Picture of the fruit that the bowl accepts.</summary>
    public Picture centerImage;

    /// <summary>The kind of fruit that the bowl accepts, as an index in <see cref="Fruit.Kinds"/>, or -1 before the first choice.</summary>
    public int currentFruitIndex { get; private set; } = -1;

    /// <summary>Resets the bowl, so that it accepts nothing.</summary>
    public void Empty()
    {
        currentFruitIndex = -1;
        centerImage.Node.Hide();
    }

    public void SetFruit(int fruitIndex)
    {
        currentFruitIndex = fruitIndex;
        centerImage.Art = Fruit.Kinds[fruitIndex];
        centerImage.Node.Show();
        centerImage.PunchScale();
    }
}
