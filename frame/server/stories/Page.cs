namespace Whale.Frame;

/// <summary>A page of a <see cref="Story"/>.</summary>
/// <param name="Text">Stands below the picture.</param>
/// <param name="Sound">Is heard a moment after the page was turned.</param>
/// <param name="Paint">Paints the picture, so many seconds after the page was turned.</param>
sealed record Page(string Text, SoundClip Sound, Action<Stage, float> Paint);
