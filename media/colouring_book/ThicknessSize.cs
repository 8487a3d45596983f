namespace Whale.Media.ColouringBook;

/// <summary>A line width that the child selects with a button.</summary>
public sealed class ThicknessSize : Component
{
    /// <summary>Factor that converts the line width into the diameter of the dot on the button.</summary>
    public const float Enlargement = 190;

    /// <summary>Line width in page units.</summary>
    public float value = 0.25f;

    public Button Button => Node.Get<Button>()!;
}
