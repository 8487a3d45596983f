namespace Whale.Media.ColouringBook;

/// <summary>Makes its button select a colour or a stamp.</summary>
public sealed class ToolContent : Component
{
    /// <summary>One colour, or several for a gradient.</summary>
    public string[] gradientColor = [];

    /// <summary>Name of the stamp's icon.</summary>
    public string sprite = "";
}
