namespace Whale.Dichoptic.FallingFruit;

/// <summary>Takes one kind of fruit: the one that the child chose last in this round, and none before that.</summary>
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
        centerImage.Pop();
    }
}
