namespace Whale.LinePuzzles.OneStroke;

/// <summary>The guide hand leads a ladybird over six cells.</summary>
sealed class StrokeDemo : Demo
{
    const float CellSize = 150;

    static readonly Vector2[] Path = [new(-1, 0.5f), new(-1, -0.5f), new(0, -0.5f), new(0, 0.5f), new(1, 0.5f), new(1, -0.5f)];

    protected override float PressSeconds => 2;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#A6DE86"));
        var length = PressProgress * (Path.Length - 1);
        var last = Math.Min((int)length, Path.Length - 2);
        var head = Vector2.Lerp(Path[last], Path[last + 1], length - last);
        for (var i = 0; i < Path.Length; i++)
        {
            painter.RoundedRect(Rect.Around(Path[i] * CellSize, new(CellSize * 0.94f)), 30, Theme.White);
            if (i <= length + 0.5f) painter.Draw(Props.Stone, Rect.Around(Path[i] * CellSize, new(CellSize * 0.9f)), color: Theme.Amber);
        }
        painter.SetOrigin(head * CellSize, Angles.FromDirection(Path[last + 1] - Path[last]) + 90);
        painter.Draw(Props.Animals[0], Rect.Around(default, new(CellSize * 0.8f)));
        painter.SetOrigin(default);
        DrawHand(painter, head * CellSize);
    }
}
