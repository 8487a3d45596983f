namespace Whale.Runners.TrunkRunner;

/// <summary>A branch blocks the fox. The hand taps, the trunk rolls the branch out of the way, and the fox runs on.</summary>
sealed class RollDemo : Demo
{
    static readonly Color Bark = Color.Hex("#B9794A"), DarkBark = Color.Hex("#8F5733");

    protected override void Draw(Painter painter)
    {
        // The branch moves from the top of the trunk to the side that faces the child.
        var turn = PressProgress * MathF.PI / 2;
        DrawBranch(painter, new(80, -30), 110 * MathF.Cos(turn));
        var log = Rect.Around(new(0, -80), new(860, 120));
        painter.RoundedRect(log.Moved(new(0, -10)), 50, DarkBark);
        painter.RoundedRect(log, 50, Bark);
        for (var rib = 0; rib < 3; rib++)
        {
            var height = 44 * MathF.Cos((rib + PressProgress) * MathF.PI / 3);
            painter.RoundedRect(Rect.Around(new(0, -80 + height), new(800, 10)), 5, DarkBark);
        }
        if (PressProgress == 1) painter.Circle(new(80, -80), 60, DarkBark);
        painter.Draw(Art.Emoji("fox"), Rect.Around(new(-300 + 560 * MathF.Max(0, LoopProgress - 0.66f) * 3, 40), new(140)));
        DrawHand(painter, new(230, -50));
    }

    static void DrawBranch(Painter painter, Vector2 foot, float height)
    {
        if (height < 10) return;
        painter.RoundedRect(Rect.Around(foot + new Vector2(0, height / 2), new(34, height)), 12, DarkBark);
        var size = 90 * MathF.Min(1, height / 100);
        foreach (var x in new[] { -30, 30, 0 })
            painter.Circle(foot + new Vector2(x, height + (x == 0 ? 24 : 0)), size, Color.Hex(x == 0 ? "#FF9DC4" : "#FF6FA5"));
    }
}
