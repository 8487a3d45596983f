namespace Whale.Media.ColouringBook;

/// <summary>A drawing tool. This component is on the button that selects it.</summary>
public sealed class Tool : Component
{
    public ToolFeature feature;

    /// <summary>Whether paint drips from the tool's strokes. Each drip is a <see cref="PaintLine"/>.</summary>
    public bool createPaintLines;

    /// <summary>Whether the tool's strokes have round ends. A tap then leaves a dot.</summary>
    public bool roundedEdges = true;

    /// <summary>Name of the tool's texture in <see cref="Textures"/>.</summary>
    public string texture = "";

    /// <summary>Whether the tool's strokes consist of the selected stamp, instead of the <see cref="texture"/>.</summary>
    public bool repeatedTexture;

    public float lineThicknessFactor = 1;

    /// <summary>The colours or stamps from which the child can choose. Several tools can share them. Null for the hand.</summary>
    public ToolPalette? contents { get; init; }

    /// <summary>Returns the tool's icon for the selected colour or stamp.</summary>
    public required Func<ToolContent?, Art> iconFor;

    /// <summary>Offset of the tool's tip from the centre of its icon, as a fraction of the icon's size.</summary>
    public Vector2 tipOffset;

    public Button Button => Node.Get<Button>()!;

    public Art CreateIcon() => iconFor(contents ? contents.Selected : null);
}
