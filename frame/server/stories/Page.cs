namespace Whale.Frame;

/// <summary>A page of a <see cref="Story"/>.</summary>
/// <param name="Text">Text at the bottom of the picture.</param>
/// <param name="Sound">Sound that plays once on the page, after <see cref="SoundDelay"/>.</param>
/// <param name="Paint">Draws the page, given the seconds since it appeared.</param>
sealed record Page(string Text, SoundClip Sound, Action<Stage, float> Paint)
{
    /// <summary>Seconds from the beginning of the page to its sound. After the default delay, the page has just turned.</summary>
    public float SoundDelay { get; init; } = 1;
}
