namespace Whale.LinePuzzles.PairLinking;

/// <summary>The guide hand draws a path from one rabbit to another. The path leads around a frog.</summary>
sealed class PathDemo : Demo
{
    /// <summary>The path is drawn as this many short straight parts.</summary>
    const int PathParts = 30;

    static readonly Vector2 From = new(-300, -60);
    static readonly Vector2 To = new(300, -60);
    static readonly Curve Path = new(From, new(-150, 60), new(0, 120), new(150, 60), To);

    protected override float PressSeconds => 1.6f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#8FD46A"));
        var pathPoints = Enumerable.Range(0, PathParts + 1).Select(i => Path.At(PressProgress * i / PathParts));
        painter.Line([.. pathPoints.Select(point => new LinePoint(new Vector3(point, 0), 30, Theme.Purple))]);
        DrawAnimal(painter, "rabbit-face", From);
        DrawAnimal(painter, "rabbit-face", To);
        DrawAnimal(painter, "frog", new(0, -70));
        DrawHand(painter, Path.At(PressProgress));
    }

    static void DrawAnimal(Painter painter, string emoji, Vector2 position)
    {
        painter.Draw(Props.Disc, Rect.Around(position, new(170)));
        painter.Draw(Art.Emoji(emoji), Rect.Around(position, new(130)));
    }
}
