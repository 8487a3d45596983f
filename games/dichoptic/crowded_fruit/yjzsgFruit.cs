namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>A fruit that can be tapped.</summary>
public sealed class yjzsgFruit : Component
{
    /// <summary>Index in <see cref="Fruit.Kinds"/>.</summary>
    public required int fruitType { get; init; }

    public required Action<yjzsgFruit> Clicked { get; init; }

    protected override void OnPointerClick() => Clicked(this);
}
