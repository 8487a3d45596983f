namespace Whale.Vision.Optotypes;

/// <summary>The arrow to tap is the one that points to where the E is open.</summary>
sealed class DirectionDemo : Demo
{
    static readonly int[] Sides = [1, 0, 3, 2];
    static readonly Art[] Arrows = [Signs.Up, Signs.Right, Signs.Down, Signs.Left];

    /// <summary>How high one E after the other is. All places and sizes are in halves of the picture's height.</summary>
    public required float[] Sizes { get; init; }

    /// <summary>Where the arrows are, clockwise from the one that points up.</summary>
    public required Vector2[] Positions { get; init; }

    public Vector2 Center { get; init; }

    /// <summary>No other E may be seen beside the one that is to be read.</summary>
    public override bool ComesBack => false;

    protected override void Draw(Painter painter)
    {
        var side = Sides[Round % Sides.Length];
        painter.RoundedRect(Area, Theme.Radius, Theme.Mist);
        var letter = SquareAt(Center, Sizes[Round % Sizes.Length]);
        TumblingE.Draw(painter, side, letter.Center, letter.Size.Y);
        for (var i = 0; i < Positions.Length; i++)
        {
            painter.RoundedRect(SquareAt(Positions[i], 0.42f), Area.Size.Y, i == side && IsTapping ? Theme.Green : Theme.Blue);
            painter.Draw(Arrows[i], SquareAt(Positions[i], 0.3f));
        }
        DrawHand(painter, SquareAt(Positions[side], 0).Center);
    }

    Rect SquareAt(Vector2 at, float size) => Rect.Around(Area.Center + at * Area.Size.Y / 2, new(Area.Size.Y / 2 * size));
}
