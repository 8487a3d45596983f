namespace Whale.Jumps.ChargeHop;

/// <summary>The guide hand presses until the mark is on the next block. When the hand lifts, the rabbit hops there.</summary>
sealed class ChargingDemo : Demo
{
    const float Released = 0.72f, Landed = 0.88f;

    static readonly Art Rabbit = Art.Emoji("rabbit");

    protected override float PressSeconds => 1;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#4CB7EE"));
        Block(-230, Color.Hex("#6CCB5F"));
        Block(60, Color.Hex("#FFC531"));
        var hop = Math.Clamp((LoopProgress - Released) / (Landed - Released), 0, 1);
        var height = IsTapping ? 130 - 60 * PressProgress : 130;
        var mark = -230 + 290 * PressProgress;
        if (PressProgress > 0 && hop < 1) painter.RoundedRect(Rect.Around(new(mark, -76), new(96, 20)), 10, mark > -40 ? Props.GoodMarkColor : Props.MarkColor);
        painter.Draw(Rabbit, Rect.Around(new(-230 + 290 * hop, -70 + height / 2 + 480 * hop * (1 - hop)), new(130, height)), isMirrored: true);
        DrawHand(painter, new(310, -70));

        void Block(float x, Color color)
        {
            painter.RoundedRect(new(new(x - 100, -240), new(x + 100, -70)), 24, Theme.Edge(color));
            painter.RoundedRect(new(new(x - 100, -110), new(x + 100, -70)), 20, color);
        }
    }
}
