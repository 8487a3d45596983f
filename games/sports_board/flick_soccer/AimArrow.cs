namespace Whale.SportsBoard.FlickSoccer;

/// <summary>An arrow that shows the direction and the speed of a flick. For a faster flick, the arrow is longer and redder.</summary>
public sealed class AimArrow : Drawable
{
    const float DotGap = 1.1f;

    Vector2 direction;
    float strength;
    int dots;

    public void Hide() => Node.Hide();

    /// <param name="strength">Strength of the flick, from 0 to 1.</param>
    /// <param name="aim">Number of additional dots in front of the arrow, which help to aim.</param>
    public void Show(Vector2 disc, Vector2 direction, float strength, int aim)
    {
        Node.Position2D = disc;
        (this.direction, this.strength, dots) = (direction, strength, 3 + aim);
        Node.Show();
    }

    protected override void Draw(Painter painter)
    {
        var (start, length) = (zmzqplayerController.Radius + 0.4f, 2 + 3.5f * strength);
        DrawArrow(painter, direction * start, direction, length, strength);
        for (var i = 1; i <= dots; i++) painter.Circle(new(length + i * DotGap, 0), 0.4f, Theme.White);
    }

    /// <summary>Moves the painter's origin to the start of the arrow, and draws the arrow.</summary>
    public static void DrawArrow(Painter painter, Vector2 start, Vector2 direction, float length, float strength)
    {
        painter.SetOrigin(start, Angles.FromDirection(direction));
        painter.Draw(Props.Arrow, Rect.Around(new(length / 2, 0), new(length, length / 2)), color: Color.Lerp(Theme.Yellow, Theme.Red, strength));
    }
}
