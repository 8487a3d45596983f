namespace Whale.Shooters.RivalShooter;

/// <summary>
/// Shows how close the child is to overtaking the rival. The panda, which stands for the child, climbs towards the rival's face at the top.
/// </summary>
public sealed class RaceTrack : Drawable
{
    const float FaceSize = 100;
    const float TrackWidth = 26;

    /// <summary>Rate per second at which the panda's face approaches its new position, by exponential smoothing.</summary>
    const float SmoothingRate = 5;

    Art? rivalFace;

    /// <summary>Fraction of the rival's lead that the child has made up.</summary>
    float fraction;

    /// <summary>The fraction that is visible now. It approaches <see cref="fraction"/>.</summary>
    float shownFraction;

    /// <param name="lead">Number of points by which the rival is ahead now.</param>
    /// <param name="initialLead">Number of points by which the rival was ahead at first.</param>
    public void Show(Art face, int lead, int initialLead)
    {
        rivalFace = face;
        fraction = 1 - lead / (float)initialLead;
    }

    protected override void OnUpdate()
    {
        var progress = Smoothing.Fraction(SmoothingRate, Time.RealDelta);
        shownFraction += (fraction - shownFraction) * progress;
    }

    protected override void Draw(Painter painter)
    {
        var bottomY = Area.Min.Y + FaceSize / 2;
        var topY = Area.Max.Y - FaceSize / 2;
        var finalPandaY = topY - FaceSize * 0.75f; // just below the rival's face
        var pandaY = float.Lerp(bottomY, finalPandaY, shownFraction);
        DrawBar(topY, Theme.Night.WithAlpha(0.75f));
        DrawBar(pandaY, Theme.Yellow);
        if (rivalFace != null) painter.Draw(rivalFace, Rect.Around(new(0, topY), new(FaceSize)));
        painter.Draw(Art.Emoji("panda"), Rect.Around(new(0, pandaY), new(FaceSize * 0.8f)));

        void DrawBar(float endY, Color color)
        {
            var bar = new Rect(new(-TrackWidth / 2, bottomY), new(TrackWidth / 2, endY));
            painter.RoundedRect(bar, TrackWidth / 2, color);
        }
    }
}
