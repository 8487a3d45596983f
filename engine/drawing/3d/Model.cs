namespace Whale.Engine;

/// <summary>Shows a 3D shape in the world. Nearer models hide those behind them, whatever their <see cref="Drawable.Order"/>.</summary>
public sealed class Model : Drawable
{
    public required Mesh Mesh { get; set; }
    public Material Material { get; set; } = Material.Default;

    /// <summary>Axis-aligned bounding box in world space.</summary>
    public Bounds Bounds
    {
        get
        {
            var toWorld = Node.LocalToWorld;
            var center = Vector3.Transform(Mesh.Bounds.Center, toWorld);

            // The sum of what each side of the rotated box contributes to its size along the world's axes.
            var halfSize = Mesh.Bounds.Size / 2;
            var halfSizeInWorld = Vector3.Abs(new Vector3(toWorld.M11, toWorld.M12, toWorld.M13)) * halfSize.X
                + Vector3.Abs(new Vector3(toWorld.M21, toWorld.M22, toWorld.M23)) * halfSize.Y
                + Vector3.Abs(new Vector3(toWorld.M31, toWorld.M32, toWorld.M33)) * halfSize.Z;
            return new Bounds(center - halfSizeInWorld, center + halfSizeInWorld);
        }
    }

    /// <summary>
    /// Whether the model completely hides what is behind it. A model for one eye doesn't: the other eye sees what is behind the model.
    /// </summary>
    internal bool IsOpaque
    {
        get
        {
            var hasOpaqueColors = Tint.A * Material.Color.A >= 1 && Mesh.IsOpaque;
            return hasOpaqueColors && Eye == Eye.Both;
        }
    }

    protected internal override void Draw(Painter painter) => painter.Draw(Mesh, Material);
}
