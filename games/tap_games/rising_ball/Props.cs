namespace Whale.TapGames.RisingBall;

/// <summary>Models of the tower and its platforms.</summary>
static class Props
{
    /// <summary>Height of a platform from its underside to its top, without spikes.</summary>
    public const float Thickness = 0.26f;

    public const float SpikeLength = 0.4f;

    /// <summary>Distance from the axis of the tower to the middle of a platform's ring, where the ball is.</summary>
    public const float RingMiddle = 1.6f;

    /// <summary>Distance from the inner to the outer edge of a platform's ring.</summary>
    const float Width = 1.6f;

    /// <summary>Angle from the middle of a platform's part to each of its ends, in degrees.</summary>
    const float HalfPartAngle = Platform.DegreesPerPart / 2;

    /// <summary>Materials of the harmless parts. Neighbouring platforms have different ones.</summary>
    public static readonly Material[] HarmlessMaterials =
    [
        HarmlessMaterial("#FFC531"),
        HarmlessMaterial("#6FD36A"),
        HarmlessMaterial("#B58CFF"),
    ];

    public static readonly Material RedMaterial = new() { Color = Color.Hex("#E8304F"), SelfIllumination = 0.4f };
    public static readonly Material Pillar = new() { Color = Color.Hex("#F4F8FF"), SelfIllumination = 0.2f };

    public static readonly Mesh PartOfRing = Mesh.Join(Mesh.Sweep(CrossSection(), Arc()), EndFace(-HalfPartAngle), EndFace(HalfPartAngle));

    /// <summary>A part of a platform's ring with red spikes above and below, which end the round.</summary>
    public static readonly Mesh SpikyPart = Mesh.Join(PartOfRing, Spikes(), Spikes().Rotated(0, 0, 180));

    static Material HarmlessMaterial(string color) => new() { Color = Color.Hex(color), SelfIllumination = 0.3f };

    /// <summary>Returns the corners of the ring's cross-section. Each one appears twice, so that the edges are sharp.</summary>
    static Vector2[] CrossSection()
    {
        const float x = Width / 2;
        const float y = Thickness / 2;
        return [new(x, -y), new(x, y), new(x, y), new(-x, y), new(-x, y), new(-x, -y), new(-x, -y), new(x, -y)];
    }

    /// <summary>Returns seven points along the middle of a platform's part.</summary>
    static Vector3[] Arc()
    {
        var middle = new Vector3(0, 0, -RingMiddle);
        var angles = Enumerable.Range(-3, 7).Select(i => i * HalfPartAngle / 3);
        return [.. angles.Select(angle => Vector3.Transform(middle, Angles.FromEuler(0, angle, 0)))];
    }

    /// <summary>Closes the end of a platform's part with a thin plate.</summary>
    static Mesh EndFace(float angle)
    {
        var plate = Mesh.Block(width: 0.02f, height: Thickness, depth: Width, edge: 0.001f);
        return plate.Moved(0, 0, -RingMiddle).Rotated(0, angle, 0);
    }

    /// <summary>Creates two spikes on top of a platform's part, near its outer edge.</summary>
    static Mesh Spikes()
    {
        const float spikeWidth = 0.36f;
        const float outerEdgeZ = -RingMiddle - Width / 2;
        var spike = Mesh.Cone
            .Scaled(spikeWidth, SpikeLength, spikeWidth)
            .Moved(0, (Thickness + SpikeLength) / 2, outerEdgeZ + spikeWidth / 2);
        return Mesh.Join(spike.Rotated(0, -HalfPartAngle / 2, 0), spike.Rotated(0, HalfPartAngle / 2, 0));
    }
}
