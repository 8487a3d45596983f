namespace Whale.Media.ColouringBook;

/// <summary>Makes its button a tool.</summary>
public sealed class Tool : Component
{
    public ToolFeature feature;

    /// <summary>Whether paint runs down from its strokes.</summary>
    public bool createPaintLines;

    /// <summary>Whether its strokes end round, and a tap leaves a dot.</summary>
    public bool roundedEdges = true;

    /// <summary>What its strokes are made of, by its name among the <see cref="Textures"/>.</summary>
    public string texture = "";

    /// <summary>Whether its strokes repeat the chosen stamp.</summary>
    public bool repeatedTexture;

    public float lineThicknessFactor = 1;

    /// <summary>What there is to choose from; several tools can share it.</summary>
    public ToolContents? contents { get; init; }

    /// <summary>How it looks with what is chosen.</summary>
    public required Func<ToolContent?, Art> look;

    /// <summary>Which point of its picture touches the page, from the middle and in sizes of the picture.</summary>
    public System.Numerics.Vector2 tip;

    public Art Look => look(contents ? contents.Selected : null);
}
