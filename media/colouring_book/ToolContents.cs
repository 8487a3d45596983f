namespace Whale.Media.ColouringBook;

/// <summary>The colours or stamps for a tool. The choice stays while another tool is used.</summary>
public sealed class ToolContents : Component
{
    public ToolContent Selected
    {
        get;
        set
        {
            field = value;
            value.Node.Get<Button>().ChooseInsteadOf([.. Node.GetAll<Button>()]);
        }
    } = null!;
}
