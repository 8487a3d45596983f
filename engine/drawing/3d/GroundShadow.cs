namespace Whale.Engine;

/// <summary>A soft dark disc on the ground under the node. It grows and fades as the node rises.</summary>
public sealed class GroundShadow : Drawable
{
    /// <summary>A disc with two rings of vertices, which fades out towards the outer one.</summary>
    static readonly Mesh SoftDisc = Mesh.Lathe(sides: 12, new(0.5f, 0), new(0.32f, 0), new(0, 0)).Painted(position =>
    {
        var distance = position.Length();
        if (distance > 0.4f) return Color.Black.WithAlpha(0); // the outer ring
        if (distance > 0.2f) return Color.Black.WithAlpha(0.7f); // the inner ring
        return Color.Black;
    });

    static readonly Material Unlit = new() { SelfIllumination = 1 };

    /// <summary>Opacity of the shadow while the node is on the ground.</summary>
    const float Strength = 0.35f;

    /// <summary>Width of the shadow in world units while the node is on the ground.</summary>
    public float Width { get; set; } = 1.4f;

    /// <summary>The y of the ground in world space.</summary>
    public float Ground { get; set; }

    protected internal override void Draw(Painter painter)
    {
        var position = Node.Position;
        var heightInWidths = MathF.Max(0, position.Y - Ground) / Width;
        var width = Width * (1 + heightInWidths * 0.5f);
        var opacity = Strength / (1 + heightInWidths);

        var discY = Ground + 0.02f; // slightly above the ground, which would otherwise hide the disc
        var scale = Matrix4x4.CreateScale(width, 1, width);
        var discToWorld = scale * Matrix4x4.CreateTranslation(position.X, discY, position.Z);

        // The painter moves the disc with the node, even if an effect shakes it. This cancels the movement, so that the shadow stays on the
        // ground.
        var discToNode = discToWorld * Node.WorldToLocalAsDrawn;
        painter.Draw(SoftDisc, Unlit, discToNode, Color.White.WithAlpha(opacity)); // The disc itself is black.
    }
}
