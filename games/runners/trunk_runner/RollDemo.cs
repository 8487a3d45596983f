namespace Whale.Runners.TrunkRunner;

/// <summary>A branch blocks the fox. The hand taps, the trunk rolls the branch out of the way, and the fox runs on.</summary>
sealed class RollDemo : Demo
{
    const float TrunkY = -80;
    const float BranchX = 80;

    /// <summary>During a run, the guide hand helps instead. It taps only when a branch is in the way.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        // The branch moves from the top of the trunk to the side that faces the child.
        var rollAngle = PressProgress * MathF.PI / 2;
        DrawBranch(painter, new(BranchX, -30), height: 110 * MathF.Cos(rollAngle));

        var trunk = Rect.Around(new(0, TrunkY), new(860, 120));
        painter.RoundedRect(trunk.Moved(new(0, -10)), 50, Props.DarkBark);
        painter.RoundedRect(trunk, 50, Props.Bark);
        // Three equal lines on the bark show that the trunk rolls. Each moves to the position of the next one, by 60 degrees. That is less
        // than the branch moves, but looks the same. The cosine is the height at which the child sees a line.
        for (var rib = 0; rib < 3; rib++)
        {
            var offset = 44 * MathF.Cos((rib + PressProgress) * MathF.PI / 3);
            painter.RoundedRect(Rect.Around(new(0, TrunkY + offset), new(800, 10)), 5, Props.DarkBark);
        }
        // The branch now points at the child, who sees only its round end.
        var isBranchInFront = PressProgress == 1;
        if (isBranchInFront) painter.Circle(new(BranchX, TrunkY), width: 60, Props.DarkBark);

        var runProgress = Progress(from: PressEnd, to: 1);
        painter.Draw(Art.Emoji("fox"), Rect.Around(new(-300 + 560 * runProgress, 40), new(140)));
        DrawHand(painter, new(230, -50));
    }

    static void DrawBranch(Painter painter, Vector2 foot, float height)
    {
        if (height < 10) return;
        painter.RoundedRect(Rect.Around(foot + new Vector2(0, height / 2), new(34, height)), 12, Props.DarkBark);

        var blossomSize = 90 * MathF.Min(1, height / 100);
        var top = foot + new Vector2(0, height);
        painter.Circle(top + new Vector2(-30, 0), blossomSize, Color.Hex("#FF6FA5"));
        painter.Circle(top + new Vector2(30, 0), blossomSize, Color.Hex("#FF6FA5"));
        painter.Circle(top + new Vector2(0, 24), blossomSize, Color.Hex("#FF9DC4"));
    }
}
