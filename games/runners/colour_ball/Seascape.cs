namespace Whale.Runners.ColourBall;

/// <summary>The endless sea beside the track. Waves, buoys, boats and islands show how fast the ball rolls.</summary>
sealed class Seascape : Drawable
{
    /// <summary>The sea level: the height of the water's surface. The track is at 0.</summary>
    const float Level = -2;

    // Distances from the camera within which objects are drawn.
    const float VisibleBehind = 12;
    const float VisibleAhead = 110;

    static readonly Material Shaded = new();
    static readonly Material Foam = new() { SelfIllumination = 1, Color = Color.White.WithAlpha(0.5f) };

    static readonly Kind[] Kinds =
    [
        new(Props.Island, Shaded, Spacing: 31, Nearest: 15, Farthest: 45, Turn: 360, Size: 1.5f),
        new(Props.Boat, Shaded, Spacing: 43, Nearest: 11, Farthest: 30, Turn: 60, Size: 1.2f),
        new(Props.Buoy, Shaded, Spacing: 12.5f, Nearest: 7, Farthest: 7.5f, Turn: 0, Size: 1),
        new(Props.Wave, Foam, Spacing: 2, Nearest: 7, Farthest: 50, Turn: 0, Size: 1.1f),
    ];

    /// <summary>A kind of object that repeats along the track.</summary>
    /// <param name="Spacing">Distance along the track between two objects.</param>
    /// <param name="Nearest">Minimum distance from the middle of the track.</param>
    /// <param name="Farthest">Maximum distance from the middle of the track.</param>
    /// <param name="Turn">Range of the random rotations, in degrees.</param>
    /// <param name="Size">Average scale of the mesh.</param>
    readonly record struct Kind(
        Mesh Mesh, Material Material, float Spacing, float Nearest, float Farthest, float Turn, float Size);

    public required Node Camera { get; init; }

    protected override void Draw(Painter painter)
    {
        var nearestZ = Camera.Position.Z - VisibleBehind;
        var farthestZ = Camera.Position.Z + VisibleAhead;
        foreach (var kind in Kinds)
        {
            var firstNumber = (int)MathF.Ceiling(nearestZ / kind.Spacing);
            for (var number = firstNumber; number * kind.Spacing < farthestZ; number++)
            {
                painter.Draw(kind.Mesh, kind.Material, TransformOf(kind, number));
            }
        }
    }

    /// <summary>Returns an object's transform. It depends only on the object's number, so the sea is the same each time.</summary>
    static Matrix4x4 TransformOf(Kind kind, int number)
    {
        // Looks random, from 0 to 1. The 100 keeps it positive for the negative numbers behind the start.
        var chance = (number * 0.618f + 100) % 1;
        var side = number % 2 == 0 ? 1 : -1;
        // The square puts more objects near the track than far away.
        var x = float.Lerp(kind.Nearest, kind.Farthest, chance * chance) * side;
        var scale = kind.Size * (0.8f + chance * 0.4f);
        var angle = (chance - 0.5f) * kind.Turn * Angles.ToRadians;
        return Matrix4x4.CreateScale(scale)
            * Matrix4x4.CreateRotationY(angle)
            * Matrix4x4.CreateTranslation(x, Level, number * kind.Spacing);
    }
}
