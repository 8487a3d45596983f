namespace Whale.TapGames.GarbageSorting;

/// <summary>Draws the pupil of a bin's eye, which follows the finger.</summary>
sealed class Pupil : Drawable
{
    const float Reach = 13;

    protected override void Draw(Painter painter)
    {
        var gaze = Steering.Gaze(this) * Reach;
        painter.Circle(Area.Center + gaze, 31, Theme.Ink);
        painter.Circle(Area.Center + gaze + new Vector2(5, 6), 11, Theme.White);
    }
}
