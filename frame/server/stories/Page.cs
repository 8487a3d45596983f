namespace Whale.Frame;

/// <summary>A page of a <see cref="Story"/>.</summary>
/// <param name="Text">Text at the bottom of the picture.</param>
/// <param name="Sound">Sound that plays shortly after the page has turned.</param>
/// <param name="Paint">Draws the page, given the seconds since it appeared.</param>
sealed record Page(string Text, SoundClip Sound, Action<Stage, float> Paint);
