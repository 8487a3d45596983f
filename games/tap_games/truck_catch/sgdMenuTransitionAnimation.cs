namespace Whale.TapGames.TruckCatch;

/// <summary>Fades to black, invokes a callback, and fades back in.</summary>
public sealed class sgdMenuTransitionAnimation : Drawable
{
    const float Seconds = 1 / 3f;

    float alpha;
    bool isChanging;

    public void Run(Action change)
    {
        if (isChanging) return;
        isChanging = true;
        this.StopTweens();
        FadeTo(1).Then(() =>
        {
            isChanging = false;
            change();
            FadeTo(0);
        });
    }

    Tween FadeTo(float goal) => this.Animate(alpha, goal, Seconds, now => alpha = now).Ease(Ease.Linear).InRealTime();

    protected override void Draw(Painter painter) => painter.Fill(painter.Window, Color.Black.WithAlpha(alpha));
}
