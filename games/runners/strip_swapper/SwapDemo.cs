namespace Whale.Runners.StripSwapper;

/// <summary>Shows how the monkey avoids stones by changing sides and by jumping.</summary>
sealed class SwapDemo : Demo
{
    /// <summary>Width of the stone. Its size relative to the monkey is the same as in the game.</summary>
    const float StoneWidth = 147;

    /// <summary>The demo doesn't appear during a round, because the child may need a different move from the one in the demo.</summary>
    public override bool AppearsWhenIdle => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#2B2160"));
        for (var tile = -2; tile < 2; tile++) painter.Draw(Props.Bridge, Rect.Around(new(tile * 280 + 140, 0), new(281, 42)));
        var jumps = Repetition % 2 == 1;
        painter.Draw(Props.Meteors[0], Rect.Around(new(620 - 1100 * LoopProgress, jumps ? 0 : 90), new(StoneWidth)));
        var swap = jumps ? 0 : Ease.Smooth(Math.Clamp((LoopProgress - 0.5f) * 7, 0, 1));
        var jump = jumps ? Math.Clamp((LoopProgress - 0.47f) / 0.36f, 0, 1) : 0;
        painter.SetOrigin(new(-120, float.Lerp(75, -75, swap) + 300 * jump * (1 - jump)), 180 * swap);
        painter.Draw(Props.Head, Rect.Around(default, new(125)));
        painter.SetOrigin(default);
        var (swapButton, jumpButton) = (new Vector2(-400, -125), new Vector2(400, -125));
        DrawButton(painter, swapButton, Icons.Down, Theme.Purple, IsTapping && !jumps);
        DrawButton(painter, jumpButton, Props.Jump, Theme.Coral, IsTapping && jumps);
        DrawHand(painter, jumps ? jumpButton : swapButton);
    }
}
