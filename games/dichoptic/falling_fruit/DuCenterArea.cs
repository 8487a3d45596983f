namespace Whale.Dichoptic.FallingFruit;

/// <summary>The bowl. It accepts only the kind of fruit that the child chose last, and nothing before the first choice.</summary>
public sealed class DuCenterArea : Component
{
    public Picture centerImage;

    public int currentFruitIndex { get; private set; }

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
