namespace Whale.Frame;

/// <summary>
/// The tooltip, which shows the text of every <see cref="TooltipTrigger"/>. It follows the pointer and stays on the screen.
/// </summary>
public sealed class TrTooltipController : Singleton<TrTooltipController>
{
    public Label tooltipText;
    public Vector2 offset = new(10);

    public void Show(string text)
    {
        tooltipText.Text = text;
        tooltipText.Node.Show();
        FollowPointer();
    }

    public void Hide() => tooltipText.Node.Hide();

    protected override void OnUpdate()
    {
        if (tooltipText.Node.IsActive) FollowPointer();
    }

    void FollowPointer()
    {
        var lowerLeftCorner = Input.PointerPosition + offset;
        var farthestCorner = Vector2.Max(default, Screen.Size - tooltipText.Size);
        lowerLeftCorner = Vector2.Clamp(lowerLeftCorner, default, farthestCorner);
        tooltipText.Node.LocalPosition2D = Canvas.ScreenToCanvas(lowerLeftCorner);
    }
}
