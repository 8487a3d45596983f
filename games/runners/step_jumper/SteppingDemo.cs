namespace Whale.Runners.StepJumper;

/// <summary>Shows which button to press for a near ice floe, and which one for a far ice floe.</summary>
sealed class SteppingDemo : Demo
{
    const float StepDistance = 170;
    const float MaxJumpHeight = 90;
    const float FirstFloeX = -330;

    static readonly Art Penguin = Art.Emoji("penguin");
    static readonly Vector2 OneStepButton = new(200, -130);
    static readonly Vector2 TwoStepsButton = new(360, -130);

    /// <summary>The demo doesn't appear during a round, because the guide hand already shows the first steps.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        var isOneStep = Repetition % 2 == 0;
        var distance = isOneStep ? StepDistance : 2 * StepDistance;
        DrawLandscape(painter, Color.Hex("#BDEBFF"), Color.Hex("#2F97D1"), groundY: -20);
        DrawFloe(painter, FirstFloeX);
        DrawFloe(painter, FirstFloeX + distance);

        var jumpProgress = Progress(from: PressStart, to: 0.72f);
        var jumpHeight = 4 * MaxJumpHeight * jumpProgress * (1 - jumpProgress);
        painter.Draw(Penguin, Rect.Around(new(FirstFloeX + jumpProgress * distance, 60 + jumpHeight), new(120)));
        DrawButton(painter, OneStepButton, Props.OneStepIcon, Theme.Green, isPressed: IsPressing && isOneStep);
        DrawButton(painter, TwoStepsButton, Props.TwoStepsIcon, Theme.Coral, isPressed: IsPressing && !isOneStep);
        DrawHand(painter, isOneStep ? OneStepButton : TwoStepsButton);
    }

    static void DrawFloe(Painter painter, float x) => painter.Draw(Props.Floe, Rect.Around(new(x, -30), new(150, 94)));
}
