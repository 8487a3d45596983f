namespace Whale.TapGames.BrickBreaker;

/// <summary>Draws the court and its frame.</summary>
public sealed class Court : Drawable
{
    const float Radius = 0.5f;
    const float FrameWidth = 0.25f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Radius, Theme.Night.WithAlpha(0.7f));
        painter.RoundedOutline(Area.Grown(FrameWidth), Radius + FrameWidth, FrameWidth, Theme.Purple);
    }
}
