namespace Whale.Jumps.LoopJumper;

/// <summary>A burr rolls towards the hamster, the hand taps, and the hamster is on the other side.</summary>
sealed class CrossingExample : Example
{
    const float Radius = 180;

    static readonly Art Hamster = Art.Icon("hamster");

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        painter.Rim(Rect.Around(default, new(2 * Radius + 24)), Radius + 12, 16, Theme.Purple);
        painter.Draw(Props.Burr, Rect.Around(Angles.Direction(10 - 85 * Moment) * (Radius - 45), new(90)), color: Theme.Purple);
        var side = 1 - 2 * Ease.Smooth(PressShare);
        painter.MoveTo(new(0, -(Radius - 50) * side), 90 * (1 - side));
        painter.Draw(Hamster, Rect.Around(default, new(110)));
        painter.MoveTo(default);
        DrawHand(painter, new(320, -60));
    }
}
