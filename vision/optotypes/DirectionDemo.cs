namespace Whale.Vision.Optotypes;

/// <summary>The hand taps the arrow that points to the open side of the E.</summary>
sealed class DirectionDemo : Demo
{
    /// <summary>The open side of the E in each repetition, as an index of <see cref="Arrows"/>.</summary>
    static readonly int[] Sides = [1, 0, 3, 2];

    /// <summary>The arrows in the order in which <see cref="TumblingE"/> counts the sides.</summary>
    static readonly Art[] Arrows = [Icons.Up, Icons.Right, Icons.Down, Icons.Left];

    // All positions are relative to the demo's centre. All positions and sizes are multiples of half the demo's height.

    /// <summary>Height of the letter E in each repetition of the demo.</summary>
    public required float[] LetterSizes { get; init; }

    public Vector2 LetterPosition { get; init; }

    public required Vector2 UpArrow { get; init; }
    public required Vector2 RightArrow { get; init; }
    public required Vector2 DownArrow { get; init; }
    public required Vector2 LeftArrow { get; init; }

    /// <summary>The demo isn't repeated during a round, because a second letter on the screen would confuse the child.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Mist);
        var side = Sides[Repetition % Sides.Length];
        var letter = SquareAt(LetterPosition, LetterSizes[Repetition % LetterSizes.Length]);
        TumblingE.Draw(painter, side, letter.Center, letter.Size.Y);
        var fullyRound = Area.Size.Y; // Any radius above half of a button's width makes the button round.
        ReadOnlySpan<Vector2> arrowPositions = [UpArrow, RightArrow, DownArrow, LeftArrow];
        for (var i = 0; i < Arrows.Length; i++)
        {
            var isTapped = i == side && IsPressing;
            painter.RoundedRect(SquareAt(arrowPositions[i], 0.42f), fullyRound, isTapped ? Theme.Green : Theme.Blue);
            painter.Draw(Arrows[i], SquareAt(arrowPositions[i], 0.3f));
        }
        DrawHand(painter, ToArea(arrowPositions[side]));
    }

    Rect SquareAt(Vector2 position, float size) => Rect.Around(ToArea(position), new(Area.Size.Y / 2 * size));

    /// <summary>Converts a position from multiples of half the demo's height to the units of <see cref="Drawable.Area"/>.</summary>
    Vector2 ToArea(Vector2 position) => Area.Center + position * Area.Size.Y / 2;
}
