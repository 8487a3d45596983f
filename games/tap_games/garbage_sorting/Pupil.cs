namespace Whale.TapGames.GarbageSorting;

/// <summary>Of a bin's eye: it follows the finger, as there may be food in it.</summary>
sealed class Pupil : Drawable
{
    const float Reach = 13;

    /// <summary>So far away from the finger it looks all the way aside.</summary>
    const float Far = 200;

    Vector2 gaze;

    protected override void OnUpdate()
    {
        var way = Input.Pointer - World.Pointer.OnScreen(Node);
        gaze = way / MathF.Max(way.Length(), Far) * Reach;
    }

    protected override void Draw(Painter painter)
    {
        painter.Disc(Area.Middle + gaze, 31, Theme.Ink);
        painter.Disc(Area.Middle + gaze + new Vector2(5, 6), 11, Theme.White);
    }
}
