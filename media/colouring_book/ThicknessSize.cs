namespace Whale.Media.ColouringBook;

/// <summary>Makes its button select a line width.</summary>
public sealed class ThicknessSize : Component
{
    /// <summary>Diameter of the dot on the button for a line width of one page unit, in percent of the button's icon.</summary>
    public const float Enlargement = 190;

    /// <summary>Line width in page units.</summary>
    public float value = 0.25f;
}
