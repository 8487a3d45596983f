namespace Whale.Dichoptic.NumbersInOrder;

/// <summary>
/// One of the numbers on the board, which can be tapped. The next one to tap pulses. It doesn't blink, so that it can always be read.
/// </summary>
public sealed class shxqNumberPrefab : Component
{
    /// <summary>Seconds from one pulse to the next.</summary>
    const float FLASH_INTERVAL = 0.8f;

    public required Label numberText;
    public required Action<shxqNumberPrefab> OnClicked;

    /// <summary>Makes the number pulse until the child pops it.</summary>
    public void StartFlashing() => Every(FLASH_INTERVAL, () => Node.PunchScale(), firstDelay: 0);

    protected override void OnPointerClick() => OnClicked(this);
}
