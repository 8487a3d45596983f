namespace Whale.Runners.RoadRunner;

/// <summary>A piece of the road. It is reused with different objects beside it.</summary>
sealed class RoadTile : Drawable
{
    static readonly Material Shaded = new();

    readonly List<(Mesh Mesh, Matrix4x4 Transform)> scenery = [];

    /// <summary>Side on which a lamp stands: -1 (left), 1 (right) or 0 (no lamp).</summary>
    public required int LampSide { get; init; }

    public float Z
    {
        get => Node.Position.Z;
        set => Node.Position = new(0, 0, value);
    }

    /// <summary>Puts new hills, trees, rocks and houses beside the road.</summary>
    /// <param name="frequency">Chance of an object at each possible position beside the road.</param>
    public void Dress(float frequency)
    {
        scenery.Clear();
        foreach (var side in new[] { -1, 1 })
        {
            var scale = Matrix4x4.CreateScale(Random.Range(0.7f, 1.5f));
            var position = Matrix4x4.CreateTranslation(side * Random.Range(76f, 100f), 0, 0);
            scenery.Add((Props.Hill, scale * position));
        }
        foreach (var x in new[] { -42, -32, -22, 22, 32, 42 })
        {
            if (!Random.Chance(frequency)) continue;
            var rotation = Matrix4x4.CreateRotationY(Random.Range(-0.6f, 0.6f));
            var scale = Matrix4x4.CreateScale(Random.Range(0.9f, 1.4f));
            var mesh = Random.Pick(Props.Scenery);
            var position = Matrix4x4.CreateTranslation(x + Random.Range(-2f, 2f), 0, Random.Range(-16f, 16f));
            scenery.Add((mesh, rotation * scale * position));
        }
    }

    protected override void Draw(Painter painter)
    {
        painter.Draw(Props.Tile, Props.RoadMaterial);
        foreach (var (mesh, transform) in scenery) painter.Draw(mesh, Shaded, transform);
        if (LampSide == 0) return;

        // The lamp leans to the right, so one on the right side has to be turned around.
        var lampRotation = Matrix4x4.CreateRotationY(LampSide > 0 ? MathF.PI : 0);
        painter.Draw(Props.Lamp, Shaded, lampRotation * Matrix4x4.CreateTranslation(LampSide * 10.8f, 0, 0));
    }
}
