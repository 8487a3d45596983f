namespace Whale.Shooters.RivalShooter;

/// <summary>Shows how near the ship is to the rival, whose face waits at the upper end.</summary>
public sealed class RaceTrack : Drawable
{
    const float FaceSize = 100, Width = 26, Quickness = 5;

    Art? face;
    float distance, shown;

    /// <summary>Points that are missing to pass the rival.</summary>
    public int Missing { get; set; }

    /// <summary>A new rival, as far ahead as the next number of missing points says.</summary>
    public void Begin(Art rival) => (face, distance) = (rival, 0);

    protected override void OnUpdate()
    {
        distance = MathF.Max(distance, Missing);
        var share = distance > 0 ? 1 - Missing / distance : 0;
        shown += (share - shown) * MathF.Min(1, Time.RealDelta * Quickness);
    }

    protected override void Draw(Painter painter)
    {
        var (from, to) = (Area.Min.Y + FaceSize / 2, Area.Max.Y - FaceSize / 2);
        var at = float.Lerp(from, to - FaceSize * 0.75f, shown);
        painter.Plate(new(new(-Width / 2, from), new(Width / 2, to)), Width / 2, Theme.Night.WithAlpha(0.75f));
        painter.Plate(new(new(-Width / 2, from), new(Width / 2, at)), Width / 2, Theme.Yellow);
        if (face != null) painter.Draw(face, Rect.Around(new(0, to), new(FaceSize)));
        painter.Draw(Art.Icon("panda"), Rect.Around(new(0, at), new(FaceSize * 0.8f)));
    }
}
