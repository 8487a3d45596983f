namespace Whale.TapGames.GarbageSorting;

/// <summary>Draws the pupil of a bin's eye, which follows the finger.</summary>
sealed class Pupil : Drawable
{
    /// <summary>Largest distance of the pupil from the middle of the eye.</summary>
    const float MaxDistance = 13;

    protected override void Draw(Painter painter)
    {
        var center = Area.Center + Steering.GazeDirection(this) * MaxDistance;
        painter.Circle(center, 31, Theme.Ink);
        painter.Circle(center + new Vector2(5, 6), 11, Theme.White);
    }
}
