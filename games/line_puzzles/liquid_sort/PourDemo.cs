namespace Whale.LinePuzzles.LiquidSort;

/// <summary>
/// The guide hand taps one tube and then another, and water pours from the first into the second. After two pours each colour has a tube of
/// its own.
/// </summary>
sealed class PourDemo : Demo
{
    const float Scale = 62, Ground = -200, Gap = 240;

    protected override int Presses => 2;
    protected override float PressSeconds => 0.8f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#CBE6FA"));
        var isSecond = Repetition % 2 == 1;
        var (tilting, pouring, returning) = (Ease.Smooth(Progress(0.6f, 0.68f)), Ease.Smooth(Progress(0.68f, 0.86f)), Ease.Smooth(Progress(0.88f, 0.98f)));
        var (red, blue) = isSecond ? (0f, 2 - 2 * pouring) : (1 - pouring, 2f);
        var (first, second, goal) = (new Vector2(-Gap, Ground), new Vector2(0, Ground), new Vector2(isSecond ? Gap : 0, Ground));
        var stream = Props.Colors[isSecond ? 2 : 0];
        var width = pouring is > 0 and < 1 ? 0.26f : 0;
        DrawTube(painter, second, 0, [new('0', 4 - (isSecond ? 0 : 1 - pouring))], isSecond ? 0 : width, stream);
        DrawTube(painter, new(Gap, Ground), 0, [new('2', isSecond ? 4 - blue : 2)], isSecond ? width : 0, stream);

        var tilt = tilting * (1 - returning) * Tube.TiltFor(red + blue);
        var rest = first + new Vector2(0, Tube.Rise * Scale * Math.Clamp(PressProgress * 3, 0, 1) * (1 - returning)) + Tube.Lip(1) * Scale;
        var lip = Vector2.Lerp(rest, goal + new Vector2(0, Tube.PourHeight * Scale), tilting * (1 - returning));
        DrawTube(painter, lip - Tube.LipAt(-tilt, 1) * Scale, -tilt, [new('2', blue), new('0', red)]);
        DrawHand(painter, Vector2.Lerp(first, goal, Math.Clamp(PressProgress * 3 - 1, 0, 1)) + new Vector2(0, 100));
    }

    static void DrawTube(Painter painter, Vector2 at, float angle, IReadOnlyList<dspLiquid> liquids, float stream = 0, Color streamColor = default)
    {
        painter.SetOrigin(at, angle);
        Tube.DrawBack(painter, Scale);
        Tube.DrawStream(painter, liquids.Sum(liquid => liquid.Value), stream, streamColor, Scale);
        Tube.Draw(painter, liquids, angle, scale: Scale);
        Face.Draw(painter, default, isGlad: liquids is [{ Value: Level.Capacity }], scale: Scale);
        painter.SetOrigin(default);
    }
}
