namespace Whale.SportsBoard.FlickSoccer;

/// <summary>
/// An arrow that shows the direction and the speed of a flick. For a faster flick, the arrow is longer and redder. A circle around the disc
/// grows with the speed, too.
/// </summary>
public sealed class AimArrow : Drawable
{
    const float DotDistance = 1.1f;

    /// <summary>Width of the line that forms the circle.</summary>
    const float CircleWidth = 0.2f;

    /// <summary>Every team has at least this many dots in front of its arrow.</summary>
    const int MinDots = 3;

    Vector2 direction;
    float strength;
    int dotCount;

    public void Hide() => Node.Hide();

    /// <param name="strength">Strength of the flick, from 0 to 1.</param>
    /// <param name="additionalDots">Number of additional dots in front of the arrow, which help to aim.</param>
    public void Show(Vector2 discPosition, Vector2 direction, float strength, int additionalDots)
    {
        Node.Position2D = discPosition;
        this.direction = direction;
        this.strength = strength;
        dotCount = MinDots + additionalDots;
        Node.Show();
    }

    protected override void Draw(Painter painter)
    {
        var distanceFromDisc = zmzqplayerController.Radius + 0.4f;
        var length = 2 + 3.5f * strength;
        var circleRadius = zmzqplayerController.Radius + 2.5f * strength;
        var circleArea = Rect.Around(default, new(circleRadius * 2));
        // Only an outline, because a filled circle would flash if the child shook the finger.
        painter.RoundedOutline(circleArea, circleRadius, CircleWidth, Theme.Yellow);
        DrawArrow(painter, direction * distanceFromDisc, direction, length, strength);

        // The painter's origin is now at the start of the arrow.
        for (var dot = 1; dot <= dotCount; dot++) painter.Circle(new(length + dot * DotDistance, 0), width: 0.4f, Theme.White);
    }

    /// <summary>Moves the painter's origin to the start of the arrow, and draws the arrow.</summary>
    public static void DrawArrow(Painter painter, Vector2 start, Vector2 direction, float length, float strength)
    {
        painter.SetOrigin(start, Angles.FromDirection(direction));
        var area = Rect.Around(new(length / 2, 0), new(length, length / 2));
        painter.Draw(Props.Arrow, area, color: Color.Lerp(Theme.Yellow, Theme.Red, strength));
    }
}
