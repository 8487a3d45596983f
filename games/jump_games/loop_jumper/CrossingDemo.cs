namespace Whale.Jumps.LoopJumper;

/// <summary>The guide hand taps, and the hamster jumps away from a burr.</summary>
sealed class CrossingDemo : Demo
{
    const float Radius = 180;

    /// <summary>During the demo, the hamster runs this many degrees around the wheel.</summary>
    const float Distance = 130;

    /// <summary>Angle on the wheel where the hamster starts, in degrees.</summary>
    const float Start = -150;

    /// <summary>Angle on the wheel where the hamster jumps, in degrees.</summary>
    const float Jump = -88;

    /// <summary>Angle between the hamster and the burr at the start of the demo, in degrees.</summary>
    const float FirstGap = 72;

    /// <summary>Angle between the hamster and the burr at the end of the demo, in degrees.</summary>
    const float LastGap = 6;

    static readonly Art Hamster = Art.Emoji("hamster"), Nut = Art.Emoji("peanuts");

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        painter.RoundedOutline(Rect.Around(default, new(2 * Radius + 24)), Radius + 12, 16, Theme.Purple);
        var run = Start + Distance * LoopProgress;
        for (var nut = Start + 24; nut < Start + 360; nut += 24)
            if (!IsEaten(nut)) DrawAt(Nut, nut, 30, 44);
        var isBehind = Repetition % 2 == 1;
        DrawAt(Props.Burr, run + (isBehind ? -1 : 1) * float.Lerp(FirstGap, LastGap, LoopProgress), 45, isBehind ? 76 : 100);
        var side = 1 - 2 * Ease.Smooth(PressProgress);
        painter.SetOrigin(Angles.Direction(run) * (Radius - 50) * side, run + 90 + 90 * (1 - side));
        painter.Draw(Hamster, Rect.Around(default, new(110)));
        painter.SetOrigin(default);
        DrawHand(painter, new(320, -60));

        // The hamster eats the nuts on its path before the jump, and those on the opposite side after the jump.
        bool IsEaten(float nut) => nut < MathF.Min(run, Jump) || (nut > Jump + 180 && nut < run + 180);

        void DrawAt(Art art, float angle, float height, float size) =>
            painter.Draw(art, Rect.Around(Angles.Direction(angle) * (Radius - height), new(size)));
    }
}
