namespace Whale.Dichoptic.NumbersInOrder;

/// <summary>A number that can be tapped. If it is the next one, it blinks, but never disappears completely.</summary>
public sealed class shxqNumberPrefab : Component
{
    const float FLASH_INTERVAL = 0.4f;

    const float Faintness = 0.6f;

    public required Label numberText;
    public required Action<shxqNumberPrefab> OnClicked;

    public void StartFlashing() => Every(FLASH_INTERVAL, Blink, first: 0);

    void Blink() => numberText.Tint = numberText.Tint.WithAlpha(numberText.Tint.A < 1 ? 1 : Faintness);

    protected override void OnPointerClick() => OnClicked(this);
}
