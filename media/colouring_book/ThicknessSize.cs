namespace Whale.Media.ColouringBook;

/// <summary>Makes its button select a line width.</summary>
public sealed class ThicknessSize : Component
{
    /// <summary>Diameter of the dot on the button for a width of 1, in hundredths of the button's picture.</summary>
    public const float Enlargement = 190;

    /// <summary>The line width in units of the page.</summary>
    public float value = 0.25f;
}
