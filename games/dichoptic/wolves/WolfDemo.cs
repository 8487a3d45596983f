namespace Whale.Dichoptic.Wolves;

/// <summary>A panel shows a pattern of stripes. A hand taps the sheep with the same stripes, which is a wolf in disguise.</summary>
sealed class WolfDemo : Demo
{
    /// <summary>Index of the wolf in <see cref="FlockPatterns"/>.</summary>
    const int WolfIndex = 1;

    static readonly Art[] Patterns = yqzdlDifficultyData.All[0].Patterns;

    /// <summary>The pattern of each animal, from left to right.</summary>
    static readonly Art[] FlockPatterns = [Patterns[2], Patterns[0], Patterns[3]];

    /// <summary>The demo doesn't appear during a round, because it would cover sheep, and the guide hand already shows what to do.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#A6DE86"));
        painter.RoundedRect(Rect.Around(new(-320, 0), new(190, 290)), 36, Theme.White);
        painter.Draw(Art.Emoji("wolf"), Rect.Around(new(-320, 70), new(120)));
        painter.Draw(FlockPatterns[WolfIndex], Rect.Around(new(-320, -66), new(120)));
        for (var i = 0; i < FlockPatterns.Length; i++)
        {
            var area = Rect.Around(PositionOf(i), new(200, 168));
            yqzdlSheep.Draw(painter, area, FlockPatterns[i], showsFace: i == WolfIndex && PressProgress > 0);
        }
        DrawHand(painter, PositionOf(WolfIndex) - new Vector2(10, 40));
    }

    static Vector2 PositionOf(int animal) => new(-95 + animal * 215, 30);
}
