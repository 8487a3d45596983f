namespace Whale.Media.ColouringBook;

/// <summary>The colours or stamps for a tool. The selection is kept while the child uses another tool.</summary>
public sealed class ToolPalette : Component
{
    public ToolContent Selected
    {
        get;
        set
        {
            field = value;
            value.Button.HighlightAmong([.. Node.GetAllInChildren<Button>()]);
        }
    } = null!;
}
