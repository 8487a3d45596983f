namespace Whale.Kit.Showcase;

public sealed class EffectsScene : GameScene
{
    static readonly BurstLook[] BurstLooks =
    [
        BurstLook.Stars, BurstLook.Sparkle, BurstLook.Confetti, BurstLook.Bubbles, BurstLook.Drops, BurstLook.Puff, BurstLook.Ring,
    ];

    int shownBursts;
    Node? countdown;

    protected override Scenery Scenery => Scenery.Space;

    protected override void Build()
    {
        var rocket = WorldPicture(Art.Emoji("rocket"), 1.8f).At(-5, 1.5f);
        var star = WorldPicture(Art.Emoji("glowing-star"), 1.8f).At(0, 1.5f);
        var comet = WorldPicture(Art.Emoji("comet"), 1.2f).At(5, 1.5f).With(new Trail { Tint = Theme.Yellow, Width = 0.8f, Seconds = 0.7f });
        star.TurnBy(360, 6).Ease(Ease.Linear).Repeat();
        rocket.MoveBy(new(0, 0.6f), 1.2f).Ease(Ease.InOut).PingPong().Repeat();
        comet.MoveBy(new(2.5f, 1), 1).Ease(Ease.InOut).PingPong().Repeat();

        Grid(5,
            Button(Icons.Check, "对", Theme.Amber, () => star.MarkCorrect()),
            Button("+10", Theme.Amber, () => rocket.ShowFloatingText("+10")),
            Button("火花", Theme.Amber, () => ShowNextBurst(star)),
            Button("跳一下", Theme.Amber, () => star.PunchScale(1.5f)),
            Button("抖一抖", Theme.Amber, () => rocket.Shake(0.3f)),
            Button(Icons.Cross, "不对", Theme.Purple, () => rocket.MarkWrong()),
            Button("震动", Theme.Purple, () => ShakeScreen()),
            Button("彩纸", Theme.Purple, () => Celebrate()),
            Button("倒计时", Theme.Purple, ShowCountdown),
            Button("弹窗", Theme.Purple, ShowPopup))
            .At(Anchor.Bottom);
    }

    void ShowNextBurst(Picture star)
    {
        star.ShowBurst(look: BurstLooks[shownBursts % BurstLooks.Length]);
        shownBursts++;
    }

    /// <summary>Starts the countdown again, because several would end at almost the same time and flash.</summary>
    void ShowCountdown()
    {
        if (countdown) countdown.Destroy();
        countdown = Countdown(3, () => Celebrate());
    }

    static void ShowPopup()
    {
        var popup = Popup("真棒！", Text("你又得到了一颗星星。"), Picture(Art.Emoji("star"), 200));
        popup.DestroyAfter(2);
    }
}
