namespace Whale.TapGames.RisingBall;

/// <summary>Models of the tower and its platforms.</summary>
static class Props
{
    public const float Thickness = 0.26f;
    public const float SpikeLength = 0.4f;

    /// <summary>Distance from the axis of the tower to the middle of a platform's ring, where the ball is.</summary>
    public const float RingMiddle = 1.6f;

    const float Width = 1.6f;
    const float HalfAngle = 180f / Platform.Count;

    /// <summary>Materials of the platforms. Neighbouring platforms have different ones.</summary>
    public static readonly Material[] Bars = [Bar("#FFC531"), Bar("#6FD36A"), Bar("#B58CFF")];

    public static readonly Material Enemy = new() { Color = Color.Hex("#E8304F"), SelfIllumination = 0.4f };
    public static readonly Material Pillar = new() { Color = Color.Hex("#F4F8FF"), SelfIllumination = 0.2f };

    public static readonly Mesh PartOfRing = Mesh.Join(
        Mesh.Sweep(Outline(), [.. Enumerable.Range(-3, 7).Select(i => Vector3.Transform(new Vector3(0, 0, -RingMiddle), Angles.FromEuler(0, i * HalfAngle / 3, 0)))]),
        End(-HalfAngle),
        End(HalfAngle));

    /// <summary>A part of a platform's ring with red spikes above and below, which end the round.</summary>
    public static readonly Mesh SpikyPart = Mesh.Join(PartOfRing, Spikes(), Spikes().Rotated(0, 0, 180));

    static Material Bar(string color) => new() { Color = Color.Hex(color), SelfIllumination = 0.3f };

    static Vector2[] Outline()
    {
        const float x = Width / 2, y = Thickness / 2;
        return [new(x, -y), new(x, y), new(x, y), new(-x, y), new(-x, y), new(-x, -y), new(-x, -y), new(x, -y)];
    }

    static Mesh Spikes()
    {
        const float width = 0.36f;
        var spike = Mesh.Cone.Scaled(width, SpikeLength, width).Moved(0, (Thickness + SpikeLength) / 2, -RingMiddle - Width / 2 + width / 2);
        return Mesh.Join(spike.Rotated(0, -HalfAngle / 2, 0), spike.Rotated(0, HalfAngle / 2, 0));
    }

    static Mesh End(float angle) => Mesh.Block(0.02f, Thickness, Width, 0.001f).Moved(0, 0, -RingMiddle).Rotated(0, angle, 0);
}
