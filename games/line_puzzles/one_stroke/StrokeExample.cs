namespace Whale.LinePuzzles.OneStroke;

/// <summary>The hand leads a ladybird over six cells.</summary>
sealed class StrokeExample : Example
{
    const float CellSize = 150;

    static readonly Vector2[] Way = [new(-1, 0.5f), new(-1, -0.5f), new(0, -0.5f), new(0, 0.5f), new(1, 0.5f), new(1, -0.5f)];

    protected override float PressSeconds => 2;

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#A6DE86"));
        var length = PressShare * (Way.Length - 1);
        var last = Math.Min((int)length, Way.Length - 2);
        var head = Vector2.Lerp(Way[last], Way[last + 1], length - last);
        for (var i = 0; i < Way.Length; i++)
        {
            painter.Plate(Rect.Around(Way[i] * CellSize, new(CellSize * 0.94f)), 30, Theme.White);
            if (i <= length + 0.5f) painter.Draw(Props.Stone, Rect.Around(Way[i] * CellSize, new(CellSize * 0.9f)), color: Theme.Amber);
        }
        painter.MoveTo(head * CellSize, Angles.Of(Way[last + 1] - Way[last]) + 90);
        painter.Draw(Props.Animals[0], Rect.Around(default, new(CellSize * 0.8f)));
        painter.MoveTo(default);
        DrawHand(painter, head * CellSize);
    }
}
