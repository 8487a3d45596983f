namespace Whale.Dichoptic.TurningRows;

/// <summary>
/// A row of pictures rises towards a thorny rope. A hand rotates the one picture that differs, until all are alike and the row disappears.
/// </summary>
sealed class TurnDemo : Demo
{
    const int Count = 5;
    const int Wrong = 3;
    const int Taps = 2;

    const float Rope = 142, Low = -90, High = 32;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#6DBCEB"));
        painter.Draw(Props.Rope, Rect.Around(new(0, Rope), Props.Rope.Size));
        var tap = Repetition % Taps;
        var isDone = tap == Taps - 1 && PressProgress == 1;
        var height = tap == 0 ? Low : float.Lerp(Low, High, Ease.Smooth(MathF.Min(1, LoopProgress * 4)));
        if (!isDone || LoopProgress < 0.8f)
        {
            painter.RoundedRect(Rect.Around(new(0, height), new(800, 150)), 60, isDone ? Theme.Yellow : Theme.White);
            for (var i = 0; i < Count; i++)
            {
                painter.SetOrigin(PositionOf(i, height), i == Wrong ? 45 * (tap + PressProgress - Taps) : 0);
                painter.Draw(Props.Pictures[0][0], Rect.Around(default, new(128)));
            }
            painter.SetOrigin(default);
        }
        DrawHand(painter, PositionOf(Wrong, height) - new Vector2(0, 20));
    }

    static Vector2 PositionOf(int index, float height) => new((index - (Count - 1) / 2f) * 154, height);
}
