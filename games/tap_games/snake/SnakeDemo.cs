namespace Whale.TapGames.Snake;

/// <summary>The guide hand points at an apple, and the snake goes there.</summary>
sealed class SnakeDemo : Demo
{
    static readonly Art Board = Props.Board(9, 3);
    static readonly Vector2 Goal = new(180, 90), Corner = new(180, -90);

    protected override float PressSeconds => 1.4f;

    protected override void Draw(Painter painter)
    {
        painter.Draw(Board, Rect.Around(default, new(855, 315)));
        var distance = PressProgress * 450;
        if (PressProgress < 1) painter.Draw(Props.Apples[0], Rect.Around(Goal, new(120)));
        for (var part = 3; part >= 0; part--)
        {
            var run = distance - part * 80;
            var at = run < 270 ? new Vector2(Corner.X - 270 + run, Corner.Y) : Corner + new Vector2(0, run - 270);
            painter.SetOrigin(at, part == 0 && run < 270 ? -90 : 0);
            painter.Draw(part == 0 ? Props.Head : Props.Body, Rect.Around(default, new(part == 0 ? 120 : 100)));
        }
        painter.SetOrigin(default);
        DrawHand(painter, Goal);
    }
}
