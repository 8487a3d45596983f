namespace Whale.Dichoptic.Wolves;

/// <summary>A panel shows a pattern of stripes. A hand taps the sheep with the same stripes, which is a wolf in disguise.</summary>
sealed class WolfDemo : Demo
{
    static readonly Art[] Patterns = yqzdlDifficultyData.All[0].Patterns;

    /// <summary>Index of each animal's pattern in <see cref="Patterns"/>. The animal with pattern 0 is the wolf.</summary>
    static readonly int[] Flock = [2, 0, 3];

    public override bool AppearsWhenIdle => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#A6DE86"));
        painter.RoundedRect(Rect.Around(new(-320, 0), new(190, 290)), 36, Theme.White);
        painter.Draw(Art.Emoji("wolf"), Rect.Around(new(-320, 70), new(120)));
        painter.Draw(Patterns[0], Rect.Around(new(-320, -66), new(120)));
        for (var i = 0; i < Flock.Length; i++)
            yqzdlSheep.Draw(painter, Rect.Around(PositionOf(i), new(200, 168)), Patterns[Flock[i]], isUnmasked: Flock[i] == 0 && PressProgress > 0);
        DrawHand(painter, PositionOf(1) - new Vector2(10, 40));
    }

    static Vector2 PositionOf(int sheep) => new(-95 + sheep * 215, 30);
}
