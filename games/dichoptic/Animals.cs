namespace Whale.Dichoptic;

static class Animals
{
    /// <summary>Eighteen animals that are easy to tell apart.</summary>
    public static readonly Art[] All = [.. new[]
    {
        "cat-face", "dog-face", "rabbit-face", "panda", "koala", "tiger-face", "cow-face", "pig-face", "frog",
        "monkey-face", "fox", "penguin", "owl", "chicken", "octopus", "turtle", "elephant", "spouting-whale",
    }.Select(Art.Emoji)];
}
