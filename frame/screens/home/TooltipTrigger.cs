namespace Whale.Frame;

/// <summary>Has a text that is shown while the pointer rests on its node.</summary>
public sealed class TooltipTrigger : Component
{
    bool isShowingTooltip;

    public string tooltipText = "";

    protected override void OnPointerEnter()
    {
        if (tooltipText == "" || TrTooltipController.Instance is not { } tooltip) return;
        isShowingTooltip = true;
        tooltip.Show(tooltipText);
    }

    protected override void OnPointerLeave() => HideTooltip();
    protected override void OnDisable() => HideTooltip();

    void HideTooltip()
    {
        if (isShowingTooltip) TrTooltipController.Instance?.Hide();
        isShowingTooltip = false;
    }
}
