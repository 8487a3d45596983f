namespace Whale.Vision.Optotypes;

/// <summary>The arrow to tap is the one that points to where the E is open.</summary>
sealed class DirectionExample : Example
{
    static readonly int[] Sides = [1, 0, 3, 2];
    static readonly Art[] Arrows = [Signs.Up, Signs.Right, Signs.Down, Signs.Left];

    /// <summary>How high one E after the other is. All places and sizes are in halves of the picture's height.</summary>
    public required float[] Sizes { get; init; }

    /// <summary>Where the arrows are, clockwise from the one that points up.</summary>
    public required Vector2[] Places { get; init; }

    public Vector2 Middle { get; init; }

    /// <summary>No other E may be seen beside the one that is to be read.</summary>
    public override bool ComesBack => false;

    protected override void Draw(Painter painter)
    {
        var side = Sides[Round % Sides.Length];
        painter.Plate(Area, Theme.Radius, Theme.Mist);
        var letter = Place(Middle, Sizes[Round % Sizes.Length]);
        TumblingE.Draw(painter, side, letter.Middle, letter.Size.Y);
        for (var i = 0; i < Places.Length; i++)
        {
            painter.Plate(Place(Places[i], 0.42f), Area.Size.Y, i == side && IsTapping ? Theme.Green : Theme.Blue);
            painter.Draw(Arrows[i], Place(Places[i], 0.3f));
        }
        DrawHand(painter, Place(Places[side], 0).Middle);
    }

    Rect Place(Vector2 at, float size) => Rect.Around(Area.Middle + at * Area.Size.Y / 2, new(Area.Size.Y / 2 * size));
}
