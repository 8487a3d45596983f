namespace Whale.Dichoptic.TurningRows;

/// <summary>
/// A row of pictures rises towards a thorny rope. A hand rotates the one picture that differs, until all are alike and the row disappears.
/// </summary>
sealed class TurnDemo : Demo
{
    /// <summary>Number of pictures in the row.</summary>
    const int Count = 5;

    /// <summary>Index of the picture that differs.</summary>
    const int WrongIcon = 3;

    /// <summary>Number of taps until the wrong picture is like the others. The hand taps once in each repetition of the demo.</summary>
    const int TapCount = 2;

    const float RopeY = 142;
    const float LowRowY = -90;
    const float HighRowY = 32;

    /// <summary>The first picture of the first level.</summary>
    static readonly Art Icon = Props.Pictures[0][0];

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#6DBCEB"));
        painter.Draw(Props.Rope, Rect.Around(new(0, RopeY), Props.Rope.Size));

        var earlierTaps = Repetition % TapCount;
        var isUniform = earlierTaps == TapCount - 1 && PressProgress == 1;
        // The row rises at the beginning of the second repetition.
        var riseProgress = earlierTaps == 0 ? 0 : Ease.Smooth(MathF.Min(1, LoopProgress * 4));
        var rowY = float.Lerp(LowRowY, HighRowY, riseProgress);
        var hasVanished = isUniform && LoopProgress >= 0.8f;
        if (!hasVanished)
        {
            // Each tap rotates the wrong picture by 45 degrees. During a tap, the number of missing taps falls gradually.
            var missingTaps = TapCount - (earlierTaps + PressProgress);
            var wrongAngle = -45 * missingTaps;
            DrawRow(painter, rowY, wrongAngle, isUniform);
        }
        DrawHand(painter, PositionOf(WrongIcon, rowY) - new Vector2(0, 20));
    }

    static void DrawRow(Painter painter, float rowY, float wrongAngle, bool isUniform)
    {
        painter.RoundedRect(Rect.Around(new(0, rowY), new(800, 150)), 60, isUniform ? Theme.Yellow : Theme.White);
        for (var icon = 0; icon < Count; icon++)
        {
            painter.SetOrigin(PositionOf(icon, rowY), icon == WrongIcon ? wrongAngle : 0);
            painter.Draw(Icon, Rect.Around(default, new(128)));
        }
        painter.SetOrigin(default);
    }

    static Vector2 PositionOf(int icon, float rowY) => new((icon - (Count - 1) / 2f) * 154, rowY);
}
