namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>The guide hand drags a frog down between two others, and all three vanish.</summary>
sealed class SwapDemo : Demo
{
    /// <summary>Distance between the centres of neighbouring tiles.</summary>
    const float Step = 150;

    const int Frog = 0;

    /// <summary>Centre of the upper tile in the middle, where the drag begins.</summary>
    static readonly Vector2 From = new(0, Step / 2);

    /// <summary>Centre of the lower tile in the middle, where the drag ends.</summary>
    static readonly Vector2 To = new(0, -Step / 2);

    /// <summary>Animals in both rows before the swap, as indices in <see cref="Props.Kinds"/>.</summary>
    static readonly int[,] Kinds =
    {
        { 2, Frog, 4 },
        { Frog, 5, Frog },
    };

    /// <summary>The demo doesn't appear during a round, because the guide hand on the board already shows what to do.</summary>
    public override bool ReappearsDuringRound => false;

    protected override float PressSeconds => 0.7f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#CFEFC0"));
        // After the swap, the frogs shrink until they have disappeared.
        var frogScale = 1 - Math.Clamp((LoopProgress - 0.75f) * 6, 0, 1);
        for (var row = 0; row < 2; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var kind = Kinds[row, column];
                var position = new Vector2((column - 1) * Step, From.Y - row * Step);
                // The two animals in the middle column change places. The rows are at the same distance above and below 0.
                var isSwapped = column == 1;
                var positionInOtherRow = position with { Y = -position.Y };
                if (isSwapped) position = Vector2.Lerp(position, positionInOtherRow, PressProgress);
                var size = Step * 0.9f * (kind == Frog ? frogScale : 1);
                if (size > 1) xxlTile.Draw(painter, Rect.Around(position, new(size)), kind);
            }
        }
        DrawHand(painter, Vector2.Lerp(From, To, PressProgress));
    }
}
