namespace Whale.Runners.ColourBall;

/// <summary>The endless sea beside the track. Waves, buoys, boats and islands show how fast the ball rolls.</summary>
sealed class Seascape : Drawable
{
    const float Level = -2;
    const float Behind = 12;
    const float Ahead = 110;

    static readonly Material Calm = new();
    static readonly Material Foam = new() { SelfIllumination = 1, Color = Color.White.WithAlpha(0.5f) };

    static readonly Kind[] Kinds =
    [
        new(Props.Island, Calm, 31, 15, 45, Turn: 360, 1.5f),
        new(Props.Boat, Calm, 43, 11, 30, Turn: 60, 1.2f),
        new(Props.Buoy, Calm, 12.5f, 7, 7.5f, Turn: 0, 1),
        new(Props.Wave, Foam, 2, 7, 50, Turn: 0, 1.1f),
    ];

    /// <summary>An object that repeats along the track.</summary>
    /// <param name="Every">Distance between two objects.</param>
    /// <param name="Nearest">Minimum distance from the middle of the track.</param>
    /// <param name="Turn">Range of the random rotations, in degrees.</param>
    readonly record struct Kind(Mesh Mesh, Material Surface, float Every, float Nearest, float Farthest, float Turn, float Size);

    public required Node Camera { get; init; }

    protected override void Draw(Painter painter)
    {
        var here = Camera.Position.Z;
        foreach (var kind in Kinds)
            for (var i = (int)MathF.Ceiling((here - Behind) / kind.Every); i * kind.Every < here + Ahead; i++)
                painter.Draw(kind.Mesh, kind.Surface, Place(kind, i));
    }

    /// <summary>Returns an object's transform. It depends only on the object's number, so the sea is the same each time.</summary>
    static Matrix4x4 Place(Kind kind, int number)
    {
        var chance = (number * 0.618f + 100) % 1;
        var x = float.Lerp(kind.Nearest, kind.Farthest, chance * chance) * (number % 2 == 0 ? 1 : -1);
        return Matrix4x4.CreateScale(kind.Size * (0.8f + chance * 0.4f))
            * Matrix4x4.CreateRotationY((chance - 0.5f) * kind.Turn * Angles.ToRadians)
            * Matrix4x4.CreateTranslation(x, Level, number * kind.Every);
    }
}
