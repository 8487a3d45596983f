namespace Whale.Jumps.SlashDots;

/// <summary>
/// Shows that a tap makes the kitten jump and slash the fruit. Every second repetition also has a thorn, as in later levels.
/// </summary>
sealed class SlashDemo : Demo
{
    /// <summary>The kitten runs around the melon at this distance from the melon's centre.</summary>
    const float Ground = 128;

    /// <summary>The fruit and the thorn hang at this distance from the melon's centre.</summary>
    const float Ring = 240;

    const float FruitAngle = -5, ThornAngle = -55;

    static readonly Vector2 Center = new(0, -95);
    static readonly Fruit Fruit = Props.Fruits[1];

    /// <summary>
    /// In the first level, the demo isn't shown again during the game, because the guide hand already taps at the right moment.
    /// </summary>
    public override bool AppearsWhenIdle => World.Find<GameManager>() is { IsFirstLevel: false };

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE9F5"));
        painter.Line(Center, new(0, Area.Min.Y), 38, Color.Hex("#B9794A"));
        var kitten = 70 - 140 * LoopProgress;
        var fall = FruitAngle - kitten;
        if (fall < 0) Hang(Fruit.Whole, FruitAngle);
        if (Repetition % 2 == 1) Hang(Props.Thorn, ThornAngle);
        painter.Draw(Props.Melon, Rect.Around(Center, new(160)));
        if (fall is > 0 and < 40)
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                painter.Draw(Fruit.Half, Rect.Around(Center + new Vector2(20 + side * fall, Ring - fall * fall / 12), new(96)), isMirrored: side < 0);
        var jump = Math.Clamp(MathF.Min(PressProgress, 1 - PressProgress) * 8, 0, 1);
        painter.SetOrigin(Center, kitten);
        painter.Draw(Art.Emoji("cat-face"), Rect.Around(new(0, float.Lerp(Ground, Ring, jump)), new(112)));
        painter.SetOrigin(default);
        if (IsTapping) painter.RoundedOutline(Rect.Around(Center, new(120)), 60, 10, Theme.White);
        DrawHand(painter, Center);

        void Hang(Art art, float angle)
        {
            painter.SetOrigin(Center, angle);
            painter.Line(default, new(0, Ring), 5, Props.Twig);
            painter.Draw(art, Rect.Around(new(0, Ring), new(96)));
            painter.SetOrigin(default);
        }
    }
}
