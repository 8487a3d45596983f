namespace Whale.Engine;

/// <summary>A burst in 3D: small shiny balls fly apart, fall and shrink. The node can be destroyed after <see cref="Seconds"/>.</summary>
public sealed class Burst3D : Drawable
{
    public const float Seconds = 0.8f;

    const int BallCount = 24;
    const float Speed = 6;
    const float BallWidth = 0.38f;
    const float Gravity = 14;

    static readonly Material Polished = new() { Shine = 0.6f, SelfIllumination = 0.5f };

    /// <summary>Multiplies the colour of every third ball, which makes it brighter.</summary>
    static readonly Color Bright = new(3, 3, 3);

    float age;

    /// <summary>
    /// Velocity that is added to each ball, in units per second. Set it to the velocity that the object had when it burst.
    /// </summary>
    public Vector3 Velocity { get; set; }

    protected internal override void OnUpdate() => age += Time.Delta;

    protected internal override void Draw(Painter painter)
    {
        var remainingFraction = MathF.Max(0, 1 - age / Seconds);
        for (var i = 0; i < BallCount; i++)
        {
            // The golden ratio and the golden angle spread the balls evenly. The other factors vary their speeds
            // and sizes between half of the maximum and all of it.
            var heightFraction = i * 0.618f % 1;
            var upward = heightFraction * 1.6f;
            var aside = Angles.Direction(i * 137.5f);
            var speedVariation = i * 0.37f % 0.5f;
            var relativeSpeed = 0.5f + speedVariation;
            var ballVelocity = new Vector3(aside.X, upward, aside.Y) * Speed * relativeSpeed;
            var position = (ballVelocity + Velocity) * age - Vector3.UnitY * (Gravity * age * age / 2);
            var sizeVariation = i * 0.23f % 0.5f;
            var relativeSize = 0.5f + sizeVariation;
            var size = BallWidth * relativeSize * MathF.Sqrt(remainingFraction);
            var color = i % 3 == 0 ? Bright : Color.White;
            var transform = Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(position);
            painter.Draw(Mesh.LowPolySphere, Polished, transform, color);
        }
    }
}
