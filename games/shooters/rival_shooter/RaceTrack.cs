namespace Whale.Shooters.RivalShooter;

/// <summary>Shows how close the ship is to the rival. The rival's face is at the upper end.</summary>
public sealed class RaceTrack : Drawable
{
    const float FaceSize = 100, Width = 26, Quickness = 5;

    Art? face;
    float fraction, shown;

    /// <param name="missing">Number of points by which the rival is ahead now.</param>
    /// <param name="lead">Number of points by which the rival was ahead at first.</param>
    public void Show(Art rival, int missing, int lead) => (face, fraction) = (rival, 1 - missing / (float)lead);

    protected override void OnUpdate() => shown += (fraction - shown) * MathF.Min(1, Time.RealDelta * Quickness);

    protected override void Draw(Painter painter)
    {
        var (from, to) = (Area.Min.Y + FaceSize / 2, Area.Max.Y - FaceSize / 2);
        var at = float.Lerp(from, to - FaceSize * 0.75f, shown);
        painter.RoundedRect(new(new(-Width / 2, from), new(Width / 2, to)), Width / 2, Theme.Night.WithAlpha(0.75f));
        painter.RoundedRect(new(new(-Width / 2, from), new(Width / 2, at)), Width / 2, Theme.Yellow);
        if (face != null) painter.Draw(face, Rect.Around(new(0, to), new(FaceSize)));
        painter.Draw(Art.Emoji("panda"), Rect.Around(new(0, at), new(FaceSize * 0.8f)));
    }
}
