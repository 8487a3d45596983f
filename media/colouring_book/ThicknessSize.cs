namespace Whale.Media.ColouringBook;

/// <summary>Makes its button select a line width.</summary>
public sealed class ThicknessSize : Component
{
    /// <summary>Diameter of the dot that shows a line width, in percent of its icon, for a line that is one page unit wide.</summary>
    public const float Enlargement = 190;

    /// <summary>Line width in page units.</summary>
    public float value = 0.25f;
}
