namespace Whale.PlacementPuzzles.FindPictures;

/// <summary>Sets of pictures, one for each level. The pictures of a set look alike, so that the child has to look closely.</summary>
static class Albums
{
    static readonly Art[][] All =
    [
        Emojis(
            "teddy-bear", "soccer-ball", "kite", "drum", "rocket", "yo-yo", "balloon", "locomotive", "crayon",
            "umbrella", "nesting-dolls", "trumpet", "robot", "sailboat"),
        Emojis(
            "cat-face", "dog-face", "rabbit-face", "fox", "bear", "panda", "koala", "tiger-face", "lion", "cow-face",
            "pig-face", "monkey-face", "hamster", "wolf"),
        Emojis(
            "red-apple", "peach", "cherries", "strawberry", "tomato", "tangerine", "mango", "lemon", "pear", "melon",
            "grapes", "pineapple", "watermelon", "banana"),
        Emojis(
            "automobile", "taxi", "police-car", "fire-engine", "ambulance", "bus", "delivery-truck", "minibus",
            "tractor", "racing-car", "pickup-truck", "trolleybus", "articulated-lorry", "sport-utility-vehicle"),
        Emojis(
            "tropical-fish", "fish", "blowfish", "whale", "spouting-whale", "dolphin", "shark", "octopus", "squid",
            "crab", "lobster", "jellyfish", "turtle", "seal"),
        Emojis(
            "cupcake", "doughnut", "cookie", "shortcake", "custard", "ice-cream", "soft-ice-cream", "shaved-ice",
            "lollipop", "candy", "pancakes", "waffle", "croissant", "birthday-cake"),
        Emojis(
            "lady-beetle", "beetle", "honeybee", "ant", "butterfly", "snail", "cricket", "fly", "spider", "bug",
            "worm", "scorpion", "mosquito", "cockroach"),
    ];

    /// <summary>Returns the pictures for a level. After the last set, the sets repeat.</summary>
    public static Art[] Of(int level) => All[(level - 1) % All.Length];

    static Art[] Emojis(params string[] names) => [.. names.Select(Art.Emoji)];
}
