namespace Whale.Dichoptic.NumbersInOrder;

/// <summary>A number that can be tapped. It blinks when it is its turn.</summary>
public sealed class shxqNumberPrefab : Component
{
    const float FLASH_INTERVAL = 0.4f;

    public required Label numberText;
    public required Action<shxqNumberPrefab> OnClicked;

    public void StartFlashing() => Every(FLASH_INTERVAL, () => numberText.IsEnabled = !numberText.IsEnabled, first: 0);

    protected override void OnPointerClick() => OnClicked(this);
}
