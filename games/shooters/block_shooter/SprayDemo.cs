namespace Whale.Shooters.BlockShooter;

/// <summary>
/// The guide hand taps below the block with the smallest number. The whale swims there and destroys the block. In every third repetition
/// the whale stays where it is, and a block hits it.
/// </summary>
sealed class SprayDemo : Demo
{
    const int ColumnCount = 3;
    const int LastColumn = ColumnCount - 1;
    const float ColumnWidth = 230;

    // The whale sprays, and the drop destroys the block, after these fractions of the demo.
    const float ShotProgress = 0.72f;
    const float HitProgress = 0.86f;

    /// <summary>If the whale stays where it is, a block hits it after this fraction of the demo.</summary>
    const float BumpProgress = 0.5f;

    /// <summary>Initial vertical position of the blocks that aren't above the whale.</summary>
    const float StartY = 210;

    /// <summary>The block above the whale starts this much lower.</summary>
    const float HeadStart = 85;

    /// <summary>Distance that all blocks sink during the demo.</summary>
    const float FallDistance = 215;

    /// <summary>Distance that the blocks sink until one of them hits the whale.</summary>
    const float FallDistanceToWhale = 155;

    const float WhaleY = -135;

    static readonly Vector2 BlockSize = new(170, 128);

    /// <summary>During a round, the demo would cover blocks. The guide hand helps instead.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        switch (Repetition % 3)
        {
            case 0:
                DrawShot(painter, goalColumn: 0);
                break;
            case 1:
                DrawShot(painter, goalColumn: LastColumn);
                break;
            default:
                DrawBump(painter);
                break;
        }
    }

    /// <summary>Draws how the whale swims from one side to the other, and destroys the block there.</summary>
    void DrawShot(Painter painter, int goalColumn)
    {
        var startColumn = LastColumn - goalColumn;
        for (var column = 0; column < ColumnCount; column++)
        {
            var isGoal = column == goalColumn;
            var block = new Vector2(XOf(column), StartYOf(column, startColumn) - FallDistance * LoopProgress);
            if (isGoal && LoopProgress > HitProgress) painter.Draw(Art.Emoji("collision"), Rect.Around(block, new(150)));
            else painter.Draw(isGoal ? Props.Blocks[0] : StrongBlock(column), Rect.Around(block, BlockSize));
        }

        var swimProgress = Ease.Smooth(PressProgress);
        var whale = new Vector2(float.Lerp(XOf(startColumn), XOf(goalColumn), swimProgress), WhaleY);
        if (LoopProgress is > ShotProgress and < HitProgress)
        {
            var drop = whale + new Vector2(0, float.Lerp(70, 110, Progress(ShotProgress, HitProgress)));
            painter.Draw(Props.Drop, Rect.Around(drop, new(40)));
        }
        DrawWhale(painter, whale);
        DrawHand(painter, new(XOf(goalColumn), -100));
    }

    /// <summary>Draws how a block sinks onto the whale, because the whale doesn't move.</summary>
    void DrawBump(Painter painter)
    {
        const int whaleColumn = LastColumn;
        var whale = new Vector2(XOf(whaleColumn), WhaleY);
        DrawWhale(painter, whale);
        var fallDistance = FallDistanceToWhale * MathF.Min(1, LoopProgress / BumpProgress);
        for (var column = 0; column < ColumnCount; column++)
        {
            var block = new Vector2(XOf(column), StartYOf(column, whaleColumn) - fallDistance);
            painter.Draw(StrongBlock(column), Rect.Around(block, BlockSize));
        }
        if (LoopProgress > BumpProgress) DrawCross(painter, whale + new Vector2(100, 60));
    }

    static float XOf(int column) => (column - 1) * ColumnWidth;

    static float StartYOf(int column, int whaleColumn) => column == whaleColumn ? StartY - HeadStart : StartY;

    /// <summary>Returns a block with a number from 5 to 7.</summary>
    static Art StrongBlock(int column) => Props.Blocks[4 + column];

    static void DrawWhale(Painter painter, Vector2 position) =>
        painter.Draw(Art.Emoji("spouting-whale"), Rect.Around(position + new Vector2(20, 0), new(125)));
}
