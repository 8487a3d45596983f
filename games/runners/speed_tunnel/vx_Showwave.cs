namespace Whale.Runners.SpeedTunnel;

/// <summary>Colours the edges of the screen for a moment.</summary>
public sealed class vx_Showwave : Drawable
{
    /// <summary>The colour fades so slowly that the edges don't flash when the child collects several stars in a row.</summary>
    const float FadeSeconds = 1;

    protected override void OnCreate() => Tint = Tint.WithAlpha(0);

    /// <param name="opacity">Opacity in the corners of the screen, from 0 to 1.</param>
    public void Play(Color color, float opacity)
    {
        this.StopTweens();
        Tint = color.WithAlpha(opacity);
        this.ColorTo(color.WithAlpha(0), FadeSeconds).InRealTime();
    }

    protected override void Draw(Painter painter) => painter.Draw(Props.Vignette, painter.WithMargins(Area));
    protected override void Preload(Painter painter) => Draw(painter);
}
