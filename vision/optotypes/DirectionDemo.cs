namespace Whale.Vision.Optotypes;

/// <summary>The hand taps the arrow that points to the open side of the E.</summary>
sealed class DirectionDemo : Demo
{
    static readonly int[] Sides = [1, 0, 3, 2];
    static readonly Art[] Arrows = [Icons.Up, Icons.Right, Icons.Down, Icons.Left];

    /// <summary>Height of the letter E in each repetition of the demo, in the same unit as <see cref="Positions"/>.</summary>
    public required float[] Sizes { get; init; }

    /// <summary>Positions of the up, right, down and left arrows, relative to the demo's centre. 1 is half the demo's height.</summary>
    public required Vector2[] Positions { get; init; }

    public Vector2 Center { get; init; }

    /// <summary>The demo isn't repeated during a round, because a second letter on the screen would confuse the child.</summary>
    public override bool AppearsWhenIdle => false;

    protected override void Draw(Painter painter)
    {
        var side = Sides[Repetition % Sides.Length];
        painter.RoundedRect(Area, Theme.Radius, Theme.Mist);
        var letter = SquareAt(Center, Sizes[Repetition % Sizes.Length]);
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
