namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>The guide hand drags a frog down between two others, and all three vanish.</summary>
sealed class SwapDemo : Demo
{
    const float Step = 150;
    const int Frog = 0;

    static readonly Vector2 From = new(0, Step / 2), To = new(0, -Step / 2);
    static readonly int[,] Kinds = { { 2, Frog, 4 }, { Frog, 5, Frog } };

    protected override float PressSeconds => 0.7f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#CFEFC0"));
        var left = 1 - Math.Clamp((LoopProgress - 0.75f) * 6, 0, 1);
        for (var row = 0; row < 2; row++)
            for (var column = 0; column < 3; column++)
            {
                var at = new Vector2((column - 1) * Step, From.Y - row * Step);
                if (column == 1) at = Vector2.Lerp(at, -at, PressProgress);
                var size = Step * 0.9f * (Kinds[row, column] == Frog ? left : 1);
                if (size > 1) xxlTile.Draw(painter, Rect.Around(at, new(size)), Kinds[row, column]);
            }
        DrawHand(painter, Vector2.Lerp(From, To, PressProgress));
    }
}
