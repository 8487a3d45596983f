namespace Whale.Runners.ZigZagTunnel;

/// <summary>A ball that the child can play with.</summary>
/// <param name="UnlockAmount">Price in water drops.</param>
public sealed record BallKind(int UnlockAmount, Material Surface, Art Icon)
{
    static readonly Color Ink = Color.Hex("#3B2A2A");

    public static IReadOnlyList<BallKind> All { get; } =
    [
        Of(price: 0, BeachBallColor),
        Of(price: 15, WatermelonColor),
        Of(price: 30, BasketballColor),
        Of(price: 50, LadybirdColor),
        Of(price: 75, CandyColor),
        Of(price: 100, (turn, height) => IsSpot(turn, height) ? Theme.White : Color.Hex("#38C6C6")),
    ];

    // ---- Patterns. Each method returns the colour of a point on the ball, whose radius is 1. ----
    // "turn" is the longitude of the point, from 0 to 1 for a whole turn. "height" is -1 at the bottom and 1 at the top.

    static Color BeachBallColor(float turn, float height) => ((int)(turn * 6) % 6) switch
    {
        0 => Theme.Red,
        2 => Theme.Yellow,
        4 => Theme.Blue,
        _ => Theme.White,
    };

    static Color WatermelonColor(float turn, float height)
    {
        // Eight dark stripes from top to bottom. The sine makes them wavy.
        var isStripe = (turn * 8 + 0.12f * MathF.Sin(height * 14)) % 1 < 0.35f;
        return isStripe ? Color.Hex("#1F7A3D") : Color.Hex("#5CCB5F");
    }

    static Color BasketballColor(float turn, float height)
    {
        var isSeam = turn * 4 % 1 < 0.07f || MathF.Abs(height) < 0.04f;
        return isSeam ? Ink : Color.Hex("#FF8A3D");
    }

    static Color LadybirdColor(float turn, float height)
    {
        var isHead = height > 0.72f;
        var isGapBetweenWings = turn * 2 % 1 < 0.05f;
        return isHead || isGapBetweenWings || IsSpot(turn, height) ? Ink : Color.Hex("#FF4D4D");
    }

    static Color CandyColor(float turn, float height)
    {
        var stripe = (int)((height + 1) * 4.5f);
        return Color.Hex((stripe % 3) switch
        {
            0 => "#B07CFF",
            1 => "#FF9DC4",
            _ => "#FFE0A3",
        });
    }

    /// <summary>Returns whether this point is in one of six round spots. They are alternately above and below the middle.</summary>
    static bool IsSpot(float turn, float height)
    {
        var isUpperSpot = (int)(turn * 6) % 2 == 0;
        // A sixth of the way around the ball is about as long as its radius. So x and y have the same unit, and the spots are round.
        var point = new Vector2(turn * 6 % 1, height);
        var spotCenter = new Vector2(0.5f, isUpperSpot ? 0.35f : -0.3f);
        return Vector2.Distance(point, spotCenter) < 0.24f;
    }

    // ---- Creating a ball ----

    /// <param name="pattern">Returns the colour of a point on the ball from its turn and its height.</param>
    static BallKind Of(int price, Func<float, float, Color> pattern)
    {
        // The size of a formula is only the range of x and y. It has nothing to do with pixels.
        const float textureWidth = 6;
        const float textureHeight = 3; // Half the width, because the texture goes around the whole ball, but only from top to bottom.
        const float iconRadius = 50;
        var texture = Art.Formula(textureWidth, textureHeight, TextureColor);
        var surface = new Material { Shine = 0.5f, SelfIllumination = 0.3f, Art = texture };
        var icon = Art.Formula(iconRadius * 2, iconRadius * 2, (x, y) => IconColor(pattern, x / iconRadius - 1, 1 - y / iconRadius));
        return new(price, surface, icon);

        Color TextureColor(float x, float y)
        {
            var turn = x / textureWidth;
            var angleFromTop = y / textureHeight * MathF.PI;
            var height = MathF.Cos(angleFromTop);
            return pattern(turn, height);
        }
    }

    /// <summary>Returns the colour of a point in the ball's icon. The ball's centre is (0, 0), and its radius is 1.</summary>
    static Color IconColor(Func<float, float, Color> pattern, float x, float y)
    {
        var distance = MathF.Sqrt(x * x + y * y);
        if (distance >= 1) return Color.Clear;

        // Finds the point on the front of the ball, where z is negative. The ball is rotated so that the pattern looks good.
        var frontPoint = new Vector3(x, y, -MathF.Sqrt(1 - distance * distance));
        var point = Vector3.Transform(frontPoint, Angles.FromEuler(-25, 20, 15));
        var longitude = MathF.Atan2(point.Z, point.X) * Angles.ToDegrees;
        var turn = Angles.Wrap(longitude) / 360;
        var color = pattern(turn, point.Y);

        // The light comes from the upper left. The edge of the ball is smooth.
        var distanceToLight = Vector2.Distance(new(x, y), new(-0.3f, 0.35f));
        var brightness = 1 - 0.3f * MathF.Max(0, distanceToLight - 0.5f);
        var opacity = Math.Clamp((1 - distance) * 40, 0, 1);
        return new Color(color.R * brightness, color.G * brightness, color.B * brightness).WithAlpha(opacity);
    }
}
