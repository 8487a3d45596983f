namespace Whale.Media.ColouringBook;

/// <summary>Makes its button select a line width.</summary>
public sealed class ThicknessSize : Component
{
    /// <summary>Diameter of the preview dot for a line width of 1, in a picture that is 100 wide.</summary>
    public const float Enlargement = 190;

    /// <summary>Line width in page units.</summary>
    public float value = 0.25f;
}
