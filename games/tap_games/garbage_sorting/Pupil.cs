namespace Whale.TapGames.GarbageSorting;

/// <summary>Of a bin's eye: it follows the finger, as there may be food in it.</summary>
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
