namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Shows where a disc will go, and how fast: the larger and redder, the faster.</summary>
public sealed class AimArrow : Drawable
{
    const float DotGap = 1.1f;

    Vector2 way;
    float strength;
    int dots;

    public void Hide() => Node.Hide();

    /// <param name="strength">From 0 to 1.</param>
    /// <param name="aim">How far the team sees ahead.</param>
    public void Show(Vector2 disc, Vector2 way, float strength, int aim)
    {
        Node.Position2D = disc;
        (this.way, this.strength, dots) = (way, strength, 3 + aim);
        Node.Show();
    }

    protected override void Draw(Painter painter)
    {
        var (start, length) = (zmzqplayerController.Radius + 0.4f, 2 + 3.5f * strength);
        DrawArrow(painter, way * start, way, length, strength);
        for (var i = 1; i <= dots; i++) painter.Disc(new(length + i * DotGap, 0), 0.4f, Theme.White);
    }

    /// <summary>Leaves the painter at its start, turned its way.</summary>
    public static void DrawArrow(Painter painter, Vector2 start, Vector2 way, float length, float strength)
    {
        painter.MoveTo(start, Angles.Of(way));
        painter.Draw(Props.Arrow, Rect.Around(new(length / 2, 0), new(length, length / 2)), color: Color.Lerp(Theme.Yellow, Theme.Red, strength));
    }
}
