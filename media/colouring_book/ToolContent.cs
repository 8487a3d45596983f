namespace Whale.Media.ColouringBook;

/// <summary>A colour or a stamp. This component is on the button that selects it.</summary>
public sealed class ToolContent : Component
{
    /// <summary>One colour, or several for a gradient.</summary>
    public string[] gradientColor = [];

    /// <summary>Name of the stamp's emoji.</summary>
    public string sprite = "";
}
