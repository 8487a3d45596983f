namespace Whale.LinePuzzles.OneStroke;

/// <summary>The guide hand leads a ladybird over six cells.</summary>
sealed class StrokeDemo : Demo
{
    const float CellSize = 150;

    /// <summary>Centres of the cells, in cells from the middle of the demo.</summary>
    static readonly Vector2[] Path = [new(-1, 0.5f), new(-1, -0.5f), new(0, -0.5f), new(0, 0.5f), new(1, 0.5f), new(1, -0.5f)];

    protected override float PressSeconds => 2;

    protected override void Draw(Painter painter)
    {
        var stepsWalked = PressProgress * (Path.Length - 1);
        var previousCell = Math.Min((int)stepsWalked, Path.Length - 2);
        var nextCell = previousCell + 1;
        var ladybird = Vector2.Lerp(Path[previousCell], Path[nextCell], stepsWalked - previousCell) * CellSize;

        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#A6DE86"));
        for (var i = 0; i < Path.Length; i++)
        {
            var position = Path[i] * CellSize;
            painter.RoundedRect(Rect.Around(position, new(CellSize * 0.94f)), 30, Theme.White);
            var isFilled = i <= stepsWalked + 0.5f;
            if (isFilled) painter.Draw(Props.Stone, Rect.Around(position, new(CellSize * 0.9f)), color: Theme.Amber);
        }

        // The picture of the ladybird looks down.
        var angle = Angles.FromDirection(Path[nextCell] - Path[previousCell]) + 90;
        painter.SetOrigin(ladybird, angle);
        painter.Draw(Props.Animals[0], Rect.Around(default, new(CellSize * 0.8f)));
        painter.SetOrigin(default);
        DrawHand(painter, ladybird);
    }
}
