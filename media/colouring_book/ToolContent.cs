namespace Whale.Media.ColouringBook;

/// <summary>Stores the colour or the stamp that a button selects.</summary>
public sealed class ToolContent : Component
{
    /// <summary>One colour, or several for a gradient. Empty for a stamp.</summary>
    public string[] gradientColor = [];

    /// <summary>Name of the stamp's emoji. Empty for a colour.</summary>
    public string sprite = "";

    public Button Button => Node.Get<Button>()!;
}
