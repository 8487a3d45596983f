namespace Whale.Engine;

/// <summary>Shows a 3D shape in the world. Nearer models hide those behind them, whatever their <see cref="Drawable.Order"/>.</summary>
public sealed class Model : Drawable
{
    public required Mesh Mesh { get; set; }
    public Material Material { get; set; } = Material.Soft;

    /// <summary>Axis-aligned bounding box in world space.</summary>
    public Bounds Bounds
    {
        get
        {
            var (toWorld, own) = (Node.LocalToWorld, Mesh.Bounds);
            var half = own.Size / 2;
            var reach = Vector3.Abs(new Vector3(toWorld.M11, toWorld.M12, toWorld.M13)) * half.X
                + Vector3.Abs(new Vector3(toWorld.M21, toWorld.M22, toWorld.M23)) * half.Y
                + Vector3.Abs(new Vector3(toWorld.M31, toWorld.M32, toWorld.M33)) * half.Z;
            var center = Vector3.Transform(own.Center, toWorld);
            return new Bounds(center - reach, center + reach);
        }
    }

    /// <summary>Whether the model is opaque and visible to both eyes.</summary>
    internal bool IsOpaque => Tint.A * Material.Color.A >= 1 && Mesh.IsOpaque && Eye == Eye.Both;

    protected internal override void Draw(Painter painter) => painter.Draw(Mesh, Material);
}
