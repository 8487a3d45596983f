namespace Whale.Media.ColouringBook;

/// <summary>The colours or stamps of a tool. It keeps the choice while another tool is used.</summary>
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
