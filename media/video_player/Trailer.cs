namespace Whale.Media.VideoPlayer;

/// <summary>
/// An endless animation on the buttons that look like cinema screens. Characters move across it from right to left. It isn't a real film.
/// </summary>
sealed class Trailer : Drawable
{
    /// <summary>Background colour at the top of the picture. It changes gradually to <see cref="BottomColor"/>.</summary>
    public required Color TopColor { get; init; }
    public required Color BottomColor { get; init; }
    public required Color GroundColor { get; init; }

    /// <summary>Height of the ground, as a fraction of the picture's height.</summary>
    public required float GroundHeight { get; init; }

    /// <summary>The characters bob up and down by this fraction of the picture's height.</summary>
    public float Bobbing { get; init; }

    /// <summary>
    /// The characters that cross the picture. Their size and their vertical distance from the picture's centre are fractions of the
    /// picture's height. Each crossing takes <c>Seconds</c>.
    /// </summary>
    public required (string Emoji, float Size, float Y, float Seconds)[] Characters { get; init; }

    public static Trailer Sea => new()
    {
        TopColor = Color.Hex("#9FE3FF"),
        BottomColor = Color.Hex("#3F90D6"),
        GroundColor = Color.Hex("#F6DFA6"),
        GroundHeight = 0.12f,
        Bobbing = 0.035f,
        Characters =
        [
            ("tropical-fish", 0.24f, 0.28f, 9),
            ("blowfish", 0.2f, -0.32f, 13),
            ("octopus", 0.26f, -0.18f, 19),
            ("spouting-whale", 0.62f, 0, 11),
        ],
    };

    public static Trailer Road => new()
    {
        TopColor = Color.Hex("#FFE48A"),
        BottomColor = Color.Hex("#FFC069"),
        GroundColor = Color.Hex("#8CCB5E"),
        GroundHeight = 0.38f,
        Characters =
        [
            ("deciduous-tree", 0.44f, 0.08f, 16),
            ("house-with-garden", 0.5f, 0.1f, 16),
            ("fire-engine", 0.5f, -0.2f, 8),
            ("automobile", 0.42f, -0.26f, 6),
        ],
    };

    protected override void Draw(Painter painter)
    {
        painter.Gradient(Area, TopColor, BottomColor);
        var groundY = Area.Min.Y + GroundHeight * Area.Size.Y;
        painter.Fill(new Rect(Area.Min, new(Area.Max.X, groundY)), GroundColor);
        foreach (var (index, (emoji, size, y, seconds)) in Characters.Index())
        {
            var width = size * Area.Size.Y;
            // The characters start at different distances.
            var progress = (Time.AnimationNow / seconds + index * 0.3f + 0.25f) % 1;
            var distance = progress * (Area.Size.X + width);
            var bobbingY = y + Bobbing * MathF.Sin(Time.AnimationNow * 2 + index);
            var center = new Vector2(Area.Max.X + width / 2 - distance, Area.Center.Y + bobbingY * Area.Size.Y);
            painter.Draw(Art.Emoji(emoji), Rect.Around(center, new(width)));
        }
    }
}
