namespace Whale.Runners.ZigZagTunnel;

/// <summary>A ball that the child can play with.</summary>
/// <param name="UnlockAmount">Price in water drops.</param>
public sealed record BallKind(int UnlockAmount, Material Surface, Art Icon)
{
    static readonly Color Ink = Color.Hex("#3B2A2A");

    public static IReadOnlyList<BallKind> All { get; } =
    [
        Of(0, (turn, _) => ((int)(turn * 6) % 6) switch { 0 => Theme.Red, 2 => Theme.Yellow, 4 => Theme.Blue, _ => Theme.White }),
        Of(15, (turn, height) => (turn * 8 + 0.12f * MathF.Sin(height * 14)) % 1 < 0.35f ? Color.Hex("#1F7A3D") : Color.Hex("#5CCB5F")),
        Of(30, (turn, height) => turn * 4 % 1 < 0.07f || MathF.Abs(height) < 0.04f ? Ink : Color.Hex("#FF8A3D")),
        Of(50, (turn, height) => height > 0.72f || turn * 2 % 1 < 0.05f || IsSpot(turn, height) ? Ink : Color.Hex("#FF4D4D")),
        Of(75, (_, height) => Color.Hex(((int)((height + 1) * 4.5f) % 3) switch { 0 => "#B07CFF", 1 => "#FF9DC4", _ => "#FFE0A3" })),
        Of(100, (turn, height) => IsSpot(turn, height) ? Theme.White : Color.Hex("#38C6C6")),
    ];

    /// <param name="color">Returns the colour at a longitude (0 to 1) and a height (-1 to 1) on the ball.</param>
    static BallKind Of(int price, Func<float, float, Color> color) => new(
        price,
        new Material { Shine = 0.5f, SelfIllumination = 0.3f, Art = Art.Formula(6, 3, (x, y) => color(x / 6, MathF.Cos(y / 3 * MathF.PI))) },
        Art.Formula(100, 100, (x, y) => Seen(color, x / 50 - 1, 1 - y / 50)));

    /// <summary>Returns the colour of a pixel in the ball's icon.</summary>
    static Color Seen(Func<float, float, Color> color, float x, float y)
    {
        var distance = MathF.Sqrt(x * x + y * y);
        if (distance >= 1) return Color.Clear;
        var position = Vector3.Transform(new Vector3(x, y, -MathF.Sqrt(1 - distance * distance)), Angles.FromEuler(-25, 20, 15));
        var plain = color(Angles.Wrap(MathF.Atan2(position.Z, position.X) * Angles.ToDegrees) / 360, position.Y);
        var light = 1 - 0.3f * MathF.Max(0, Vector2.Distance(new(x, y), new(-0.3f, 0.35f)) - 0.5f);
        return new Color(plain.R * light, plain.G * light, plain.B * light).WithAlpha(Math.Clamp((1 - distance) * 40, 0, 1));
    }

    static bool IsSpot(float turn, float height) =>
        Vector2.Distance(new(turn * 6 % 1, height), new(0.5f, (int)(turn * 6) % 2 == 0 ? 0.35f : -0.3f)) < 0.24f;
}
