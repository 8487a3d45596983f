namespace Whale.LinePuzzles.LiquidSort;

/// <summary>The hand taps one tube, which rises, and then the other, into which the water goes.</summary>
sealed class PourExample : Example
{
    const float Scale = 80;

    static readonly float[] Places = [-200, 0, 200];

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#CBE6FA"));
        var isSecond = Round % 2 == 1;
        var risen = isSecond ? 1 : PressShare;
        var poured = isSecond ? Ease.Smooth(PressShare) : 0;
        DrawTube(painter, Places[0], 50 * (1 - poured) * risen, [new('2', 2), new('0', 1 - poured)]);
        DrawTube(painter, Places[1], 0, [new('0', 2 + poured)]);
        DrawTube(painter, Places[2], 0, [new('1', 3)]);
        DrawHand(painter, new(Places[isSecond ? 1 : 0], -60));
    }

    static void DrawTube(Painter painter, float x, float rise, IReadOnlyList<dspLiquid> liquids)
    {
        painter.MoveTo(new(x, rise - 195));
        Tube.DrawBack(painter, Scale);
        Tube.Draw(painter, liquids, scale: Scale);
        Face.Draw(painter, default, isGlad: rise > 0, scale: Scale);
        painter.MoveTo(default);
    }
}
