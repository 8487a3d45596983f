namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>A fruit that can be tapped.</summary>
public sealed class yjzsgFruit : Component
{
    /// <summary>Its place among the <see cref="Fruit.Kinds"/>.</summary>
    public int fruitType;

    protected override void OnPointerClick() => yjzsgGameManager.Instance?.OnFruitClicked(this);
}
