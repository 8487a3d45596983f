namespace Whale.Engine;

/// <summary>
/// The sky and the fog of a 3D world. The fog and the horizon have the camera's background colour. A scene without a sky has a plain
/// background.
/// </summary>
public sealed class Sky : Drawable
{
    /// <summary>
    /// Takes the place of the sky in a scene without one. It has neither fog nor a <see cref="Bend"/>, and is never drawn.
    /// </summary>
    internal static readonly Sky None = new();

    /// <summary>A sphere that is visible from inside. For this, <see cref="Mesh.Lathe"/> needs an outline from top to bottom.</summary>
    static readonly Mesh Dome = Mesh.Lathe(sides: 16, Mesh.Arc(Vector2.Zero, radius: 1, from: 90, to: -90, steps: 16));

    static readonly Material Unlit = new() { SelfIllumination = 1, HasFog = false };

    /// <summary>Direction towards the sun, in every world.</summary>
    internal static readonly Vector3 Sun = new(-0.45f, 0.8f, -0.4f);

    internal static readonly Color SunLight = new(0.48f, 0.44f, 0.36f);

    /// <summary>Light on surfaces that face up.</summary>
    internal static readonly Color LightFromAbove = new(0.7f, 0.73f, 0.78f);

    /// <summary>Light on surfaces that face down.</summary>
    internal static readonly Color LightFromBelow = new(0.58f, 0.58f, 0.7f);

    Camera? camera;

    /// <summary>The sphere with the colours of this sky, or null if the colours have changed.</summary>
    Mesh? paintedDome;

    Color horizon;

    /// <summary>Creates a sky that is drawn behind everything else in the world.</summary>
    public Sky() => Order = int.MinValue;

    /// <summary>Colour of the sky overhead.</summary>
    public Color Above
    {
        get;
        set
        {
            field = value;
            paintedDome = null;
        }
    } = Color.Hex("#4FA6E2");

    /// <summary>Colour straight below the viewer, for a world without ground. By default, it is the colour of the horizon.</summary>
    public Color? Below
    {
        get;
        set
        {
            field = value;
            paintedDome = null;
        }
    }

    /// <summary>Distance from the camera at which the fog starts. There is no fog unless <see cref="FogEnd"/> is set.</summary>
    public float FogStart { get; set; }

    public float FogEnd { get; set; } = float.PositiveInfinity;

    /// <summary>
    /// Curvature of the world. An object 100 units away from the camera is shifted by x units to the right and by y units up.
    /// </summary>
    public Vector2 Bend { get; set; }

    protected internal override void Draw(Painter painter)
    {
        var isCameraGone = !camera || !camera.IsRunning; // destroyed, disabled or hidden
        if (isCameraGone) camera = World.Find<Camera>();
        if (!camera || !camera.IsPerspective) return;
        if (paintedDome == null || horizon != camera.Background)
        {
            horizon = camera.Background;
            paintedDome = Dome.Painted(ColorAt);
        }
        // A little closer than the greatest distance that the camera shows.
        var domeToWorld = Matrix4x4.CreateScale(Camera.Far * 0.9f) * Matrix4x4.CreateTranslation(camera.Node.Position);

        // The painter moves the dome with the node. This cancels the movement, so that the dome stays around the camera.
        var domeToNode = domeToWorld * Node.WorldToLocalAsDrawn;
        painter.Draw(paintedDome, Unlit, domeToNode);
    }

    Color ColorAt(Vector3 positionOnDome)
    {
        var colorBelow = Below ?? horizon;
        var pole = positionOnDome.Y > 0 ? Above : colorBelow;
        return Color.Lerp(horizon, pole, MathF.Abs(positionOnDome.Y));
    }
}
