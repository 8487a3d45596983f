namespace Whale.TapGames.TruckCatch;

/// <summary>A black layer that hides the change from one page to another.</summary>
public sealed class sgdMenuTransitionAnimation : Drawable
{
    const float FadeSeconds = 1 / 3f;

    float alpha;

    /// <summary>Whether the screen is fading to black.</summary>
    bool isFadingOut;

    /// <summary>Fades to black, invokes a callback (not a coroutine, in spite of the method's name), and fades back in.</summary>
    /// <param name="callback">Called when the screen is black, for example to open another page.</param>
    public void Run(Action callback)
    {
        if (isFadingOut) return;
        isFadingOut = true;
        this.StopTweens();
        FadeTo(1).Then(FadeIn);

        void FadeIn()
        {
            isFadingOut = false;
            callback();
            FadeTo(0);
        }
    }

    Tween FadeTo(float newAlpha)
    {
        var fade = this.Animate(alpha, newAlpha, FadeSeconds, value => alpha = value);
        return fade.Ease(Ease.Linear).InRealTime();
    }

    protected override void Draw(Painter painter) => painter.Fill(painter.Window, Color.Black.WithAlpha(alpha));
}
