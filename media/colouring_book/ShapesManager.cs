namespace Whale.Media.ColouringBook;

/// <summary>The pictures of the book, and where the child is in it. It lasts until the book is closed.</summary>
public sealed class ShapesManager : Single<ShapesManager>
{
    public static readonly Shape[] shapes =
    [
        .. new[]
        {
            "spouting-whale", "butterfly", "castle", "cupcake", "rocket", "turtle", "lady-beetle", "locomotive",
            "unicorn", "tropical-fish", "house-with-garden", "owl", "teddy-bear", "sunflower", "fire-engine", "snail",
            "snowman", "parrot", "sailboat", "birthday-cake", "robot", "hatching-chick", "christmas-tree", "flying-saucer",
            "frog", "honeybee", "tractor", "penguin", "rainbow", "carousel-horse", "tiger-face", "",
        }.Select(icon => new Shape(icon)),
    ];

    /// <summary>The picture that is coloured.</summary>
    public int lastSelectedShape;

    /// <summary>The page of the album.</summary>
    public int lastSelectedGroup;

    protected override void OnAwake() => Node.KeepInGame();
}
