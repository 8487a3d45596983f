namespace Whale.Dichoptic;

static class Animals
{
    static readonly string[] EmojiNames =
    [
        "cat-face", "dog-face", "rabbit-face", "panda", "koala", "tiger-face", "cow-face", "pig-face", "frog",
        "monkey-face", "fox", "penguin", "owl", "chicken", "octopus", "turtle", "elephant", "spouting-whale",
    ];

    /// <summary>Eighteen animals that are easy to tell apart.</summary>
    public static readonly Art[] All = [.. EmojiNames.Select(Art.Emoji)];
}
