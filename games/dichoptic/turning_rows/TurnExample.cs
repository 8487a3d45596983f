namespace Whale.Dichoptic.TurningRows;

/// <summary>The hand turns the one thing that points another way than the rest, until all are alike and go.</summary>
sealed class TurnExample : Example
{
    const int Count = 5;
    const int Wrong = 3;
    const int Taps = 2;

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#6DBCEB"));
        var tap = Round % Taps;
        var isDone = tap == Taps - 1 && PressShare == 1;
        if (!isDone || Moment < 0.8f) painter.Plate(Rect.Around(new(0, 20), new(800, 150)), 60, isDone ? Theme.Yellow : Theme.White);
        if (!isDone || Moment < 0.8f)
            for (var i = 0; i < Count; i++)
            {
                painter.MoveTo(PlaceOf(i), i == Wrong ? 45 * (tap + PressShare - Taps) : 0);
                painter.Draw(Props.Pictures[0][0], Rect.Around(default, new(128)));
            }
        painter.MoveTo(default);
        DrawHand(painter, PlaceOf(Wrong) - new Vector2(0, 20));
    }

    static Vector2 PlaceOf(int place) => new((place - (Count - 1) / 2f) * 154, 20);
}
