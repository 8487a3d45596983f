namespace Whale.Vision.GaborTraining;

/// <summary>A border around an answer. It flashes three times to mark the answer as right or wrong, and is invisible otherwise.</summary>
public sealed class FeedbackBorder : Drawable
{
    const float Flash = 0.2f;

    Color color = Color.Clear;

    protected override void Draw(Painter painter)
    {
        if (color.A == 0) return;
        painter.RoundedRect(Area, Theme.Radius, color.WithAlpha(0.3f));
        painter.RoundedOutline(Area, Theme.Radius, 14, color);
    }

    public void Show(Color mark)
    {
        this.StopTweens();
        this.Animate(0.3f, 1, Flash, Set).Ease(Ease.Linear).PingPong().Repeat(3).Then(() => Set(0.5f));

        void Set(float alpha) => color = mark.WithAlpha(alpha);
    }

    public void Clear()
    {
        this.StopTweens();
        color = Color.Clear;
    }
}
