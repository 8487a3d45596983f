using SkiaSharp;

namespace Whale.Engine;

/// <summary>The look of the particles in a <see cref="Burst"/>. Lengths are fractions of the burst's radius.</summary>
public sealed record BurstLook
{
    /// <summary>Points of light that twinkle.</summary>
    public static readonly BurstLook Sparkle = new(DrawTwinkle)
    {
        Count = 16,
        Seconds = 0.8f,
        ParticleSize = 0.36f,
        Spin = 90,
        Glow = 0.35f,
        Colors = [Color.Hex("#FFE58A"), Color.White],
    };

    public static readonly BurstLook Confetti = new(DrawPaper)
    {
        Count = 40,
        Seconds = 1.6f,
        ParticleSize = 0.13f,
        FallDistance = 1.2f,
        Sway = 0.08f,
        Spin = 300,
        Colors =
        [
            Color.Hex("#FF7A59"), Color.Hex("#FFD23F"), Color.Hex("#6CC644"), Color.Hex("#38C6C6"),
            Color.Hex("#4C9AFF"), Color.Hex("#B07CFF"), Color.Hex("#FF7EB6"),
        ],
    };

    /// <summary>Dust or smoke.</summary>
    public static readonly BurstLook Puff = new(DrawPuff)
    {
        Count = 9,
        Seconds = 0.7f,
        ParticleSize = 0.6f,
        Growth = 0.7f,
        SpreadRadius = 0.5f,
    };

    public static readonly BurstLook Bubbles = new(DrawBubble)
    {
        Count = 14,
        Seconds = 1.4f,
        ParticleSize = 0.28f,
        Growth = 0.2f,
        SpreadRadius = 0.7f,
        FallDistance = -0.6f, // Bubbles rise.
        Sway = 0.06f,
    };

    /// <summary>Drops of water or juice that fly up and fall down.</summary>
    public static readonly BurstLook Drops = new(DrawDrop)
    {
        Count = 18,
        Seconds = 0.8f,
        ParticleSize = 0.2f,
        FallDistance = 1.1f,
    };

    public static readonly BurstLook Stars = new(DrawStar)
    {
        Count = 12,
        Seconds = 1,
        ParticleSize = 0.36f,
        FallDistance = 0.4f,
        Spin = 240,
        Colors = [Color.Hex("#FFD23F"), Color.Hex("#FFE98A"), Color.Hex("#FFB52E")],
    };

    /// <summary>A ring that expands.</summary>
    public static readonly BurstLook Ring = new(DrawRing)
    {
        Count = 1,
        Seconds = 0.5f,
        ParticleSize = 0.4f,
        Growth = 4,
        SpreadRadius = 0,
        Glow = 0.4f,
    };

    static readonly Art Star = CreateStar(points: 5, innerRadius: 0.5f);
    static readonly Art Twinkle = CreateStar(points: 4, innerRadius: 0.25f);

    readonly Action<Painter, float, Color> draw;

    BurstLook(Action<Painter, float, Color> draw) => this.draw = draw;

    public int Count { get; init; }
    public float Seconds { get; init; }
    public float ParticleSize { get; init; }

    /// <summary>
    /// By default, the particles shrink until they are gone. If this is above 0, they grow and fade out instead: 1 doubles their size.
    /// </summary>
    public float Growth { get; init; }

    public float SpreadRadius { get; init; } = 1;
    public float FallDistance { get; init; }

    /// <summary>Distance by which the particles swing to each side.</summary>
    public float Sway { get; init; }

    /// <summary>Degrees per second.</summary>
    public float Spin { get; init; }

    /// <summary>Colours of the particles if the burst has no colour of its own.</summary>
    public Color[] Colors { get; init; } = [Color.White];

    /// <summary>Blending of the particles, from normal (0) to additive (1).</summary>
    public float Glow { get; init; }

    /// <summary>Draws one particle. Its number determines everything that looks random.</summary>
    /// <param name="age">From 0, when all particles are at the centre, to 1, when all have vanished.</param>
    /// <param name="radius">Radius of the burst.</param>
    /// <param name="color">If given, the particles get shades of this colour.</param>
    internal void Draw(Painter painter, int number, float age, float radius, Color? color)
    {
        // Each second argument of Hash gives the particle another random number.
        var lifetime = 0.7f + 0.3f * Dice.Hash(number, 0);
        var remainingLife = 1 - age / lifetime;
        if (remainingLife <= 0) return;
        // The particle flies fast at first, and then slows down.
        var flightProgress = 1 - remainingLife * remainingLife;

        var flightAngle = (number + Dice.Hash(number, 1)) * 360 / Count;
        // Without the square root, the particles would crowd around the centre.
        var flightDistance = 0.3f + 0.7f * MathF.Sqrt(Dice.Hash(number, 2));
        var flight = Angles.Direction(flightAngle) * flightDistance * SpreadRadius * flightProgress;
        var sway = Sway * MathF.Sin(age * 12 + number * 2);
        var fall = -FallDistance * age * age;

        // Neighbouring particles start at different angles and spin in opposite directions.
        var startAngle = number * 77;
        var spinDirection = number % 2 == 0 ? -1 : 1;
        var angle = startAngle + Spin * Seconds * age * spinDirection;
        painter.SetOrigin((flight + new Vector2(sway, fall)) * radius, angle);
        painter.Glow = Glow;

        var length = ParticleSize * (0.6f + 0.4f * Dice.Hash(number, 3));
        var shade = ShadeOf(number, color);
        if (Growth > 0)
        {
            length *= 1 + Growth * flightProgress;
            // The particle appears quickly, and fades out in the second half of its life.
            var fadeIn = flightProgress * 6;
            var fadeOut = remainingLife * 2;
            var opacity = MathF.Min(1, MathF.Min(fadeIn, fadeOut));
            shade = shade with { A = shade.A * opacity };
        }
        else
        {
            // The particle keeps its size at first, and shrinks in the last 40 % of its life.
            var relativeLength = MathF.Min(1, remainingLife * 2.5f);
            length *= relativeLength;
        }
        draw(painter, length * radius, shade);
    }

    /// <summary>Returns one of the look's colours or, if the burst has its own colour, one of three shades of it.</summary>
    Color ShadeOf(int number, Color? color)
    {
        if (color is not { } burstColor) return Colors[number % Colors.Length];
        var whiteness = number % 3 * 0.25f;
        return Color.Lerp(burstColor, Color.White, whiteness);
    }

    static void DrawTwinkle(Painter painter, float length, Color color) => painter.Draw(Twinkle, Square(length), color: color);
    static void DrawStar(Painter painter, float length, Color color) => painter.Draw(Star, Square(length), color: color);
    static void DrawDrop(Painter painter, float length, Color color) => painter.Circle(center: default, width: length, color);

    static void DrawPaper(Painter painter, float length, Color color)
    {
        var paper = Rect.Around(default, new(length, length * 0.6f));
        painter.RoundedRect(paper, length * 0.15f, color);
    }

    /// <summary>Draws a round cloud with a soft edge. Together they are as wide as the particle.</summary>
    static void DrawPuff(Painter painter, float length, Color color)
    {
        const float cloudWidth = 0.6f;
        const float edgeWidth = 0.2f;
        // The painter limits the radius to half of the cloud's width, which makes a circle.
        painter.Shadow(Square(length * cloudWidth), radius: length / 2, blur: length * edgeWidth, color with { A = color.A * 0.5f });
    }

    static void DrawBubble(Painter painter, float length, Color color)
    {
        painter.Circle(center: default, width: length, color with { A = color.A * 0.25f });
        painter.RoundedOutline(Square(length), radius: length / 2, width: length * 0.08f, color);
        var highlight = new Vector2(-length * 0.2f, length * 0.2f);
        painter.Circle(highlight, width: length * 0.22f, color);
    }

    static void DrawRing(Painter painter, float length, Color color)
    {
        var thickness = length * 0.1f * color.A; // The ring gets thinner as it fades out.
        painter.RoundedOutline(Square(length), radius: length / 2, thickness, color);
    }

    static Rect Square(float length) => Rect.Around(default, new(length));

    /// <summary>Creates a white star with rounded points.</summary>
    /// <param name="innerRadius">As a fraction of the outer radius.</param>
    static Art CreateStar(int points, float innerRadius) => Art.Painted(width: 2, height: 2, canvas =>
    {
        using var outline = new SKPathBuilder();
        outline.AddPoly([.. Enumerable.Range(0, points * 2).Select(Corner)], close: true);
        using var path = outline.Detach();
        using var paint = new SKPaint
        {
            Color = SKColors.White,
            IsAntialias = true,
            Style = SKPaintStyle.StrokeAndFill,
            StrokeWidth = 0.2f,
            StrokeJoin = SKStrokeJoin.Round,
        };
        canvas.DrawPath(path, paint);

        SKPoint Corner(int index)
        {
            const float outerRadius = 0.88f;
            var isPoint = index % 2 == 0;
            var radius = isPoint ? outerRadius : outerRadius * innerRadius;
            var offset = Angles.Direction(90 + index * 180f / points) * radius;
            return new SKPoint(1 + offset.X, 1 - offset.Y);
        }
    });
}
