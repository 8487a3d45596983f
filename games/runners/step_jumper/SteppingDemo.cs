namespace Whale.Runners.StepJumper;

/// <summary>Shows which button to press for a near ice floe, and which one for a far ice floe.</summary>
sealed class SteppingDemo : Demo
{
    static readonly Art Penguin = Art.Emoji("penguin");

    /// <summary>The demo doesn't appear during a round, because the guide hand already shows the first steps.</summary>
    public override bool AppearsWhenIdle => false;

    protected override void Draw(Painter painter)
    {
        const float step = 170;
        var steps = 1 + Repetition % 2;
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        painter.RoundedRect(new Rect(Area.Min, new(Area.Max.X, -20)), Theme.Radius, Color.Hex("#2F97D1"));
        foreach (var x in (ReadOnlySpan<float>)[-330, -330 + steps * step]) painter.Draw(Props.Floe, Rect.Around(new(x, -30), new(150, 94)));
        var jump = Math.Clamp((LoopProgress - 0.47f) / 0.25f, 0, 1);
        painter.Draw(Penguin, Rect.Around(new(-330 + jump * steps * step, 60 + 360 * jump * (1 - jump)), new(120)));
        DrawButton(painter, new(200, -130), Props.OneStep, Theme.Green, IsTapping && steps == 1);
        DrawButton(painter, new(360, -130), Props.TwoSteps, Theme.Coral, IsTapping && steps == 2);
        DrawHand(painter, new(steps == 1 ? 200 : 360, -130));
    }
}
