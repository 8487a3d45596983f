namespace Whale.Dichoptic.NumbersInOrder;

/// <summary>
/// One of the numbers on the board, which can be tapped. The next one to tap blinks, but never disappears completely.
/// </summary>
public sealed class shxqNumberPrefab : Component
{
    /// <summary>Seconds between two changes of a blinking number.</summary>
    const float FLASH_INTERVAL = 0.4f;

    /// <summary>Opacity of a blinking number while it is faint.</summary>
    const float FaintOpacity = 0.6f;

    public required Label numberText;
    public required Action<shxqNumberPrefab> OnClicked;

    /// <summary>Makes the number blink until the child pops it.</summary>
    public void StartFlashing() => Every(FLASH_INTERVAL, Blink, firstDelay: 0);

    void Blink()
    {
        var isFaint = numberText.Tint.A < 1;
        numberText.Tint = numberText.Tint.WithAlpha(isFaint ? 1 : FaintOpacity);
    }

    protected override void OnPointerClick() => OnClicked(this);
}
