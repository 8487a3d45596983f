namespace Whale.Media.ColouringBook;

/// <summary>Makes its button a width for strokes.</summary>
public sealed class ThicknessSize : Component
{
    /// <summary>In units of the page.</summary>
    public float value = 0.25f;
}
