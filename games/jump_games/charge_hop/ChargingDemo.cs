namespace Whale.Jumps.ChargeHop;

/// <summary>The guide hand presses until the mark is on the next block. When the hand lifts, the rabbit hops there.</summary>
sealed class ChargingDemo : Demo
{
    /// <summary>The rabbit lands after this fraction of the demo.</summary>
    const float HopEnd = 0.88f;

    const float FirstBlockX = -230;
    const float SecondBlockX = 60;
    const float BlockTopY = -70;

    static readonly Art Rabbit = Art.Emoji("rabbit");

    protected override float PressSeconds => 1;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#4CB7EE"));
        DrawBlock(painter, FirstBlockX, Color.Hex("#6CCB5F"));
        DrawBlock(painter, SecondBlockX, Color.Hex("#FFC531"));

        var hopProgress = Progress(PressEnd, HopEnd);
        var isMarkVisible = PressProgress > 0 && hopProgress < 1;
        if (isMarkVisible) DrawMark(painter);
        DrawRabbit(painter, hopProgress);
        DrawHand(painter, new(310, -70));
    }

    static void DrawBlock(Painter painter, float x, Color color)
    {
        painter.RoundedRect(new(new(x - 100, -240), new(x + 100, BlockTopY)), 24, Theme.DarkerShade(color));
        painter.RoundedRect(new(new(x - 100, -110), new(x + 100, BlockTopY)), 20, color);
    }

    void DrawMark(Painter painter)
    {
        var markX = FirstBlockX + (SecondBlockX - FirstBlockX) * PressProgress;
        var isOnSecondBlock = markX > SecondBlockX - 100;
        var color = isOnSecondBlock ? Props.HitMarkColor : Props.MissMarkColor;
        painter.RoundedRect(Rect.Around(new(markX, -76), new(96, 20)), 10, color);
    }

    void DrawRabbit(Painter painter, float hopProgress)
    {
        // The rabbit crouches while the hand presses, and gets up when the hand lifts.
        var crouchProgress = IsPressing ? PressProgress : 0;
        var rabbitHeight = 130 - 60 * crouchProgress;
        var hopHeight = 480 * hopProgress * (1 - hopProgress);
        var x = FirstBlockX + (SecondBlockX - FirstBlockX) * hopProgress;
        var y = BlockTopY + rabbitHeight / 2 + hopHeight;
        painter.Draw(Rabbit, Rect.Around(new(x, y), new(130, rabbitHeight)), isMirrored: true);
    }
}
