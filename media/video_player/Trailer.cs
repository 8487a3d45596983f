namespace Whale.Media.VideoPlayer;

/// <summary>An endless animation of characters that move across the picture from right to left.</summary>
sealed class Trailer : Drawable
{
    public required Color High { get; init; }
    public required Color Low { get; init; }
    public required Color Ground { get; init; }

    /// <summary>Height of the ground and of the characters' bobbing, relative to the picture's height.</summary>
    public required (float Ground, float Swell) Fraction { get; init; }

    /// <summary>
    /// The characters that cross the picture. Their size and vertical position are fractions of the picture's height. Each crossing takes
    /// <c>Seconds</c>.
    /// </summary>
    public required (string Emoji, float Size, float Height, float Seconds)[] Cast { get; init; }

    public static Trailer Sea => new()
    {
        High = Color.Hex("#9FE3FF"),
        Low = Color.Hex("#3F90D6"),
        Ground = Color.Hex("#F6DFA6"),
        Fraction = (0.12f, 0.035f),
        Cast = [("tropical-fish", 0.24f, 0.28f, 9), ("blowfish", 0.2f, -0.32f, 13), ("octopus", 0.26f, -0.18f, 19), ("spouting-whale", 0.62f, 0, 11)],
    };

    public static Trailer Road => new()
    {
        High = Color.Hex("#FFE48A"),
        Low = Color.Hex("#FFC069"),
        Ground = Color.Hex("#8CCB5E"),
        Fraction = (0.38f, 0),
        Cast = [("deciduous-tree", 0.44f, 0.08f, 16), ("house-with-garden", 0.5f, 0.1f, 16), ("fire-engine", 0.5f, -0.2f, 8), ("automobile", 0.42f, -0.26f, 6)],
    };

    protected override void Draw(Painter painter)
    {
        painter.Gradient(Area, High, Low);
        painter.Fill(new Rect(Area.Min, new(Area.Max.X, Area.Min.Y + Fraction.Ground * Area.Size.Y)), Ground);
        foreach (var (index, (emoji, size, height, seconds)) in Cast.Index())
        {
            var width = size * Area.Size.Y;
            var progress = ((float)Time.Now / seconds + index * 0.3f + 0.25f) % 1;
            var at = new Vector2(Area.Max.X + width / 2 - progress * (Area.Size.X + width), Area.Center.Y + (height + Fraction.Swell * MathF.Sin((float)Time.Now * 2 + index)) * Area.Size.Y);
            painter.Draw(Art.Emoji(emoji), Rect.Around(at, new(width)));
        }
    }
}
