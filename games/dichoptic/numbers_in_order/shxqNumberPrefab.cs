namespace Whale.Dichoptic.NumbersInOrder;

/// <summary>A number that can be tapped. When it is its turn it pulses, and can still be read.</summary>
public sealed class shxqNumberPrefab : Component
{
    const float PulseInterval = 0.8f;

    public required Label numberText;
    public required Action<shxqNumberPrefab> OnClicked;

    public void StartPulsing() => Every(PulseInterval, () => this.Pop());

    protected override void OnPointerClick() => OnClicked(this);
}
