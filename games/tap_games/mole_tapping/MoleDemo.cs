namespace Whale.TapGames.MoleTapping;

/// <summary>A mole comes up, and the guide hand taps it.</summary>
sealed class MoleDemo : Demo
{
    static readonly Art Hammer = Art.Emoji("hammer");

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#A6DE86"));
        for (var i = -1; i <= 1; i++)
        {
            var position = new Vector2(i * 270, -90);
            var isUp = i == Repetition % 3 - 1;
            painter.Draw(Props.Hole, Rect.Around(position, new(240, 99)));
            var height = isUp ? 225 * Ease.Smooth(Math.Clamp(LoopProgress * 6, 0, 1)) * (1 - 0.5f * PressProgress) * Math.Clamp((1 - LoopProgress) * 8, 0, 1) : 0;
            if (height > 0) painter.Draw(LookOf(isGolden: i == 0), Rect.Around(position + new Vector2(0, height / 2 - 25), new(190, height)));
            painter.Draw(Props.HoleFront, Rect.Around(position, new(240, 99)));
            if (!isUp) continue;
            if (IsTapping) painter.Draw(Hammer, Rect.Around(position + new Vector2(70, 170), new(130)));
            DrawHand(painter, position + new Vector2(0, 60));
        }
    }

    Art LookOf(bool isGolden) => (isGolden, PressProgress > 0) switch
    {
        (true, false) => Props.GoldenMole,
        (true, true) => Props.HitGoldenMole,
        (false, false) => Props.Mole,
        (false, true) => Props.HitMole,
    };
}
