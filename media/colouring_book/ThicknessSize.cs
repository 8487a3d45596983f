namespace Whale.Media.ColouringBook;

/// <summary>Makes its button a width for strokes.</summary>
public sealed class ThicknessSize : Component
{
    /// <summary>How much larger its picture is than the stroke, in a hundredth of the picture for a unit.</summary>
    public const float Enlargement = 190;

    /// <summary>In units of the page.</summary>
    public float value = 0.25f;
}
