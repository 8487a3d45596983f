namespace Whale.Frame;

/// <summary>Shows a tooltip while the pointer is over its node.</summary>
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
