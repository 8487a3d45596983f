namespace Whale.Jumps.SlashDots;

/// <summary>
/// Shows that a tap makes the kitten jump and slash the fruit. Every second repetition also has a thorn, as in later levels.
/// </summary>
sealed class SlashDemo : Demo
{
    /// <summary>The kitten runs around the melon at this distance from the melon's centre.</summary>
    const float WalkwayRadius = 128;

    /// <summary>The fruit and the thorn hang at this distance from the melon's centre.</summary>
    const float RingRadius = 240;

    // Angles around the melon: 0 is at the top, and positive angles are to the left.
    const float FruitAngle = -5;
    const float ThornAngle = -55;

    static readonly Vector2 MelonCenter = new(0, -95);
    static readonly Fruit Fruit = Props.Fruits[1];

    /// <summary>
    /// In the first level, the demo isn't shown again during the game, because the guide hand already taps at the right moment.
    /// </summary>
    public override bool ReappearsDuringRound => World.Find<GameManager>() is { IsFirstLevel: false };

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE9F5"));
        painter.Line(MelonCenter, new(0, Area.Min.Y), 38, Color.Hex("#B9794A"));

        var kittenAngle = 70 - 140 * LoopProgress;
        // The kitten runs clockwise, so its angle falls. When it reaches the fruit's angle, it slashes the fruit. This is how many degrees
        // it has run since then. Before the slash, the number is negative.
        var angleSinceSlash = FruitAngle - kittenAngle;
        if (angleSinceSlash < 0) DrawHanging(painter, Fruit.Whole, FruitAngle);
        var hasThorn = Repetition % 2 == 1;
        if (hasThorn) DrawHanging(painter, Props.Thorn, ThornAngle);
        painter.Draw(Props.Melon, Rect.Around(MelonCenter, new(160)));
        if (angleSinceSlash is > 0 and < 40) DrawFallingHalves(painter, angleSinceSlash);

        DrawKitten(painter, kittenAngle);
        if (IsPressing) painter.RoundedOutline(Rect.Around(MelonCenter, new(120)), 60, 10, Theme.White);
        DrawHand(painter, MelonCenter);
    }

    /// <summary>Draws a fruit or a thorn on its string.</summary>
    static void DrawHanging(Painter painter, Art art, float angle)
    {
        painter.SetOrigin(MelonCenter, angle);
        painter.Line(default, new(0, RingRadius), 5, Props.TwigColor);
        painter.Draw(art, Rect.Around(new(0, RingRadius), new(96)));
        painter.SetOrigin(default);
    }

    /// <param name="angleSinceSlash">Degrees that the kitten has run since the slash. The halves move apart by as many points.</param>
    static void DrawFallingHalves(Painter painter, float angleSinceSlash)
    {
        const float fruitX = 20; // where the fruit hangs at FruitAngle
        var fallDistance = angleSinceSlash * angleSinceSlash / 12;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var offset = new Vector2(fruitX + side * angleSinceSlash, RingRadius - fallDistance);
            painter.Draw(Fruit.Half, Rect.Around(MelonCenter + offset, new(96)), isMirrored: side < 0);
        }
    }

    void DrawKitten(Painter painter, float angle)
    {
        // The kitten jumps out at the start of the tap, stays out, and returns at its end.
        var jumpProgress = Math.Clamp(MathF.Min(PressProgress, 1 - PressProgress) * 8, 0, 1);
        var distance = float.Lerp(WalkwayRadius, RingRadius, jumpProgress);
        painter.SetOrigin(MelonCenter, angle);
        painter.Draw(Art.Emoji("cat-face"), Rect.Around(new(0, distance), new(112)));
        painter.SetOrigin(default);
    }
}
