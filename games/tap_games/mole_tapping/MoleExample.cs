namespace Whale.TapGames.MoleTapping;

/// <summary>A mole comes up, and the hand taps it.</summary>
sealed class MoleExample : Example
{
    static readonly Art Hammer = Art.Icon("hammer");

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#A6DE86"));
        for (var i = -1; i <= 1; i++)
        {
            var place = new Vector2(i * 270, -90);
            var isUp = i == Round % 3 - 1;
            painter.Draw(Props.Hole, Rect.Around(place, new(240, 99)));
            var height = isUp ? 225 * Ease.Smooth(Math.Clamp(Moment * 6, 0, 1)) * (1 - 0.5f * PressShare) * Math.Clamp((1 - Moment) * 8, 0, 1) : 0;
            if (height > 0) painter.Draw(LookOf(isGolden: i == 0), Rect.Around(place + new Vector2(0, height / 2 - 25), new(190, height)));
            painter.Draw(Props.HoleFront, Rect.Around(place, new(240, 99)));
            if (!isUp) continue;
            if (IsTapping) painter.Draw(Hammer, Rect.Around(place + new Vector2(70, 170), new(130)));
            DrawHand(painter, place + new Vector2(0, 60));
        }
    }

    Art LookOf(bool isGolden) => (isGolden, PressShare > 0) switch
    {
        (true, false) => Props.GoldenMole,
        (true, true) => Props.HitGoldenMole,
        (false, false) => Props.Mole,
        (false, true) => Props.HitMole,
    };
}
