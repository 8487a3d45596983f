namespace Whale.Runners.StripSwapper;

/// <summary>
/// Shows how the monkey avoids stones. It runs on the upper side of the bridge or, upside down, on the lower side. It can change sides or
/// jump.
/// </summary>
sealed class SwapDemo : Demo
{
    const float MaxJumpHeight = 75;

    /// <summary>Width of the stone. Its size relative to the monkey is the same as in the game.</summary>
    const float StoneWidth = 147;

    /// <summary>Distance between two parts of the bridge. They overlap by one point, so that no gap is visible.</summary>
    const float BridgePartDistance = 280;

    static readonly Vector2 SwapButton = new(-400, -125);
    static readonly Vector2 JumpButton = new(400, -125);

    /// <summary>The demo doesn't appear during a round, because the child may need a different move from the one in the demo.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#2B2160"));
        for (var part = -2; part < 2; part++)
        {
            var x = part * BridgePartDistance + BridgePartDistance / 2;
            painter.Draw(Props.Bridge, Rect.Around(new(x, 0), new(BridgePartDistance + 1, 42)));
        }

        // In every other repetition, the stone is level with the bridge and blocks both sides, so the monkey has to jump.
        var isJumpNeeded = Repetition % 2 == 1;
        var stone = new Vector2(620 - 1100 * LoopProgress, isJumpNeeded ? 0 : 90);
        painter.Draw(Props.Stones[0], Rect.Around(stone, new(StoneWidth)));

        var swapProgress = isJumpNeeded ? 0 : Ease.Smooth(Progress(from: PressStart, to: 0.6f));
        var jumpProgress = isJumpNeeded ? Progress(from: PressStart, to: 0.83f) : 0;
        var jumpHeight = 4 * MaxJumpHeight * jumpProgress * (1 - jumpProgress);
        var monkeyY = float.Lerp(75, -75, swapProgress) + jumpHeight;
        painter.SetOrigin(new(-120, monkeyY), angle: 180 * swapProgress);
        painter.Draw(Props.Head, Rect.Around(default, new(125)));
        painter.SetOrigin(default);

        DrawButton(painter, SwapButton, Icons.Down, Theme.Purple, isPressed: IsPressing && !isJumpNeeded);
        DrawButton(painter, JumpButton, Props.Jump, Theme.Coral, isPressed: IsPressing && isJumpNeeded);
        DrawHand(painter, isJumpNeeded ? JumpButton : SwapButton);
    }
}
