namespace Whale.Media.ColouringBook;

/// <summary>Makes its button select a tool.</summary>
public sealed class Tool : Component
{
    public ToolFeature feature;

    /// <summary>Whether paint drips from its strokes.</summary>
    public bool createPaintLines;

    /// <summary>Whether its strokes have round ends. A tap then leaves a dot.</summary>
    public bool roundedEdges = true;

    /// <summary>Name of its texture in <see cref="Textures"/>.</summary>
    public string texture = "";

    /// <summary>Whether its strokes repeat the chosen stamp.</summary>
    public bool repeatedTexture;

    public float lineThicknessFactor = 1;

    /// <summary>The colours or stamps for this tool. Several tools can share them.</summary>
    public ToolContents? contents { get; init; }

    /// <summary>Returns the tool's picture for the chosen colour or stamp.</summary>
    public required Func<ToolContent?, Art> look;

    /// <summary>
    /// Point of the tool's picture that touches the page. It is an offset from the picture's centre, as a fraction of the picture's size.
    /// </summary>
    public System.Numerics.Vector2 tip;

    public Art Look => look(contents ? contents.Selected : null);
}
