namespace Whale.Media.ColouringBook;

/// <summary>Makes its button select a line width.</summary>
public sealed class ThicknessSize : Component
{
    /// <summary>Dot diameter per page unit of line width, in percent of the icon.</summary>
    public const float Enlargement = 190;

    /// <summary>Line width in page units.</summary>
    public float value = 0.25f;
}
