namespace Whale.TapGames.MoleTapping;

/// <summary>A mole comes up, and the guide hand taps it.</summary>
sealed class MoleDemo : Demo
{
    const int HoleCount = 3;
    const int GoldenMoleHole = 1;

    static readonly Art Hammer = Art.Emoji("hammer");

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#A6DE86"));
        for (var hole = 0; hole < HoleCount; hole++)
        {
            var position = new Vector2((hole - 1) * 270, -90);
            var hasMole = hole == Repetition % HoleCount;
            painter.Draw(Props.Hole, Rect.Around(position, new(240, 99)));
            if (hasMole) DrawMole(painter, position, isGolden: hole == GoldenMoleHole);
            painter.Draw(Props.HoleFront, Rect.Around(position, new(240, 99)));
            if (!hasMole) continue;
            if (IsPressing) painter.Draw(Hammer, Rect.Around(position + new Vector2(70, 170), new(130)));
            DrawHand(painter, position + new Vector2(0, 60));
        }
    }

    void DrawMole(Painter painter, Vector2 hole, bool isGolden)
    {
        // The mole comes up at the start of the loop, is squashed by the hammer, and goes down at the end.
        var rise = Ease.Smooth(Math.Clamp(LoopProgress * 6, 0, 1));
        var squash = 1 - 0.5f * PressProgress;
        var descent = Progress(0.875f, 1);
        var height = 225 * rise * squash * (1 - descent);
        if (height <= 0) return;
        var center = hole + new Vector2(0, height / 2 - 25);
        painter.Draw(LookOf(isGolden), Rect.Around(center, new(190, height)));
    }

    Art LookOf(bool isGolden)
    {
        var isHit = PressProgress > 0;
        if (isGolden) return isHit ? Props.HitGoldenMole : Props.GoldenMole;
        return isHit ? Props.HitMole : Props.Mole;
    }
}
