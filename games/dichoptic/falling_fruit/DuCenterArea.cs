namespace Whale.Dichoptic.FallingFruit;

/// <summary>Takes one kind of fruit: the one that the child chose last, and none before that.</summary>
public sealed class DuCenterArea : Component
{
    public Picture centerImage;

    public int currentFruitIndex { get; private set; } = -1;

    protected override void OnCreate() => centerImage.Node.Hide();

    public void SetFruit(int fruitIndex)
    {
        currentFruitIndex = fruitIndex;
        centerImage.Art = Fruit.Kinds[fruitIndex];
        centerImage.Node.Show();
        centerImage.Pop();
    }
}
