namespace Whale.Frame;

/// <summary>A layer of the whale's picture that moves on its own.</summary>
/// <param name="Joint">Pivot of the movement, in the same coordinates as the shapes (0 to 200).</param>
/// <param name="Move">Animates the node's rotation or scale, given the time in seconds.</param>
sealed record PetLayer(Shape[] Shapes, Vector2 Joint = default, Action<Node, float>? Move = null)
{
    /// <summary>Width and height of the whale's picture, in the coordinates of the shapes.</summary>
    public const float PictureSize = 200;

    /// <summary>Bottom centre of the whale, which stays in place when the whale is scaled.</summary>
    static readonly Vector2 Ground = new(PictureSize / 2, 170);

    public Art Art { get; private init; } = Painted(Shapes, scale: 1, offset: default);

    /// <summary>Returns a scaled and moved copy of this layer.</summary>
    public PetLayer Sized(float scale, Vector2 offset = default) => this with
    {
        Art = Painted(Shapes, scale, offset),
        Joint = Ground + offset + (Joint - Ground) * scale,
    };

    static Art Painted(Shape[] shapes, float scale, Vector2 offset) => Art.Painted(PictureSize, PictureSize, canvas =>
    {
        // Scales around the ground, not around the corner of the picture.
        canvas.Translate(Ground.X + offset.X, Ground.Y + offset.Y);
        canvas.Scale(scale);
        canvas.Translate(-Ground.X, -Ground.Y);
        foreach (var shape in shapes) shape.Paint(canvas);
    });

    // ---- Movements ----

    public static Action<Node, float> Swing(float degrees, float seconds) =>
        (node, time) => node.LocalAngle = degrees * MathF.Sin(time * MathF.Tau / seconds);

    public static void Blink(Node node, float time)
    {
        const float secondsBetweenBlinks = 3.7f;
        const float blinkSeconds = 0.16f;
        var secondsSinceBlinkBegan = time % secondsBetweenBlinks;
        var blinkProgress = MathF.Min(1, secondsSinceBlinkBegan / blinkSeconds);
        // The eyes are open at both ends of the blink, and closed in its middle.
        var openness = MathF.Max(0.1f, MathF.Abs(blinkProgress * 2 - 1));
        node.LocalScale = new(1, openness, 1);
    }
}
