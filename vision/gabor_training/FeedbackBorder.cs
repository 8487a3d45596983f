namespace Whale.Vision.GaborTraining;

/// <summary>
/// A border that marks an answer as right or wrong. It flashes three times, and stays visible until <see cref="Clear"/> is called.
/// </summary>
public sealed class FeedbackBorder : Drawable
{
    const float FlashSeconds = 0.2f;

    Color color = Color.Clear;

    protected override void Draw(Painter painter)
    {
        if (color.A == 0) return;
        painter.RoundedRect(Area, Theme.Radius, color.WithAlpha(0.3f));
        painter.RoundedOutline(Area, Theme.Radius, width: 14, color);
    }

    public void Show(Color markColor)
    {
        this.StopTweens();
        var flash = this.Animate(0.3f, 1, FlashSeconds, SetAlpha).Ease(Ease.Linear).PingPong();
        flash.Repeat(3).Then(() => SetAlpha(0.5f));

        void SetAlpha(float alpha) => color = markColor.WithAlpha(alpha);
    }

    public void Clear()
    {
        this.StopTweens();
        color = Color.Clear;
    }
}
