namespace Whale.Engine;

/// <summary>
/// The haze in which the distance of a world in space fades, and the sky behind it all. Haze and horizon have the camera's
/// background colour. A scene without a sky has its plain background.
/// </summary>
public sealed class Sky : Drawable
{
    internal static readonly Sky Plain = new();

    /// <summary>A ball that is seen from within.</summary>
    static readonly Mesh Dome = Mesh.Lathe(16, [.. Mesh.Arc(Vector2.Zero, 1, 90, -90, 16)]);

    static readonly Material Endless = new() { Glow = 1, HasFog = false };

    /// <summary>Where the sun stands, as seen from any world.</summary>
    internal static readonly Vector3 Sun = new(-0.45f, 0.8f, -0.4f);

    internal static readonly Color SunLight = new(0.48f, 0.44f, 0.36f);

    /// <summary>What falls on all that faces up, and down.</summary>
    internal static readonly Color LightFromAbove = new(0.7f, 0.73f, 0.78f), LightFromBelow = new(0.58f, 0.58f, 0.7f);

    Camera? camera;
    Mesh? dome;
    Color horizon;

    /// <summary>Drawn behind everything else in the world.</summary>
    public Sky() => Order = int.MinValue;

    /// <summary>The colour overhead.</summary>
    public Color Above { get; set => (field, dome) = (value, null); } = Color.Hex("#4FA6E2");

    /// <summary>The colour far beneath, for a world without ground. Else it is the horizon's.</summary>
    public Color? Below { get; set => (field, dome) = (value, null); }

    /// <summary>How far from the camera the haze begins. There is none until it has an end.</summary>
    public float FogStart { get; set; }

    public float FogEnd { get; set; } = float.PositiveInfinity;

    /// <summary>
    /// How far to the right and up the world is bent away 100 units from the camera. It is four times as much at 200. What isn't hazy
    /// stays where it is, and so do pictures and texts.
    /// </summary>
    public Vector2 Bend { get; set; }

    protected internal override void Draw(Painter painter)
    {
        if (!camera || !camera.IsRunning) camera = World.Find<Camera>();
        if (!camera || camera.IsOrthographic) return;
        if (dome == null || horizon != camera.Background) dome = Paint(horizon = camera.Background);
        var around = Matrix4x4.CreateScale(camera.Far * 0.9f) * Matrix4x4.CreateTranslation(camera.Node.Position);
        painter.Draw(dome, Endless, around * Node.SeenFromWorld);
    }

    Mesh Paint(Color horizon) => Dome.Painted(
        position => Color.Lerp(horizon, position.Y > 0 ? Above : Below ?? horizon, MathF.Abs(position.Y)));
}
