namespace Whale.Media.ColouringBook;

/// <summary>Makes its button a colour or a stamp to choose.</summary>
public sealed class ToolContent : Component
{
    /// <summary>Several change into each other along a stroke. What isn't a stroke takes the first.</summary>
    public string[] gradientColor = [];

    /// <summary>The picture of a stamp.</summary>
    public string sprite = "";
}
