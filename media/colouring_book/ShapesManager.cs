namespace Whale.Media.ColouringBook;

/// <summary>Provides the pictures of the colouring book, and saves which picture the child opened last.</summary>
public sealed class ShapesManager : Component
{
    const string BlankPage = "";

    const string LastShapeKey = "LastShape";

    /// <summary>Emojis from which the pictures are made, in the order of the album.</summary>
    static readonly string[] Emojis =
    [
        "spouting-whale", "butterfly", "castle", "cupcake", "rocket", "turtle", "lady-beetle", "locomotive",
        "unicorn", "tropical-fish", "house-with-garden", "owl", "teddy-bear", "sunflower", "fire-engine", "snail",
        "snowman", "parrot", "sailboat", "birthday-cake", "robot", "hatching-chick", "christmas-tree", "flying-saucer",
        "frog", "honeybee", "tractor", "penguin", "rainbow", "carousel-horse", "tiger-face", BlankPage,
    ];

    public static readonly Shape[] shapes = [.. Emojis.Select(emoji => new Shape(emoji))];

    /// <summary>Index of the picture that the child opened last.</summary>
    public int lastSelectedShape
    {
        get => Math.Clamp(Settings.GetInt(LastShapeKey), 0, shapes.Length - 1);
        set
        {
            Settings.Set(LastShapeKey, value);
            Settings.Save();
        }
    }

    /// <summary>Whether the child has opened a picture yet.</summary>
    public bool HasLastShape => Settings.Has(LastShapeKey);

    /// <summary>Keeps this component when the child changes between the album and a page, which are different scenes.</summary>
    protected override void OnCreate() => Node.KeepInGame();
}
