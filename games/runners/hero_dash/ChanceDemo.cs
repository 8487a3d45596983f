namespace Whale.Runners.HeroDash;

/// <summary>After a crash, the dolphin floats on its back. The hand presses the button to continue, and the dolphin swims on.</summary>
sealed class ChanceDemo : Demo
{
    static readonly Vector2 Button = new(260, -60);

    public override bool AppearsWhenIdle => false;

    protected override void Draw(Painter painter)
    {
        DashDemo.DrawSea(painter, Area);
        var risen = Ease.Smooth(Math.Clamp((LoopProgress - 0.5f) / 0.14f, 0, 1));
        var ahead = MathF.Pow(Math.Clamp((LoopProgress - 0.6f) / 0.4f, 0, 1), 2);
        painter.SetOrigin(new(-220 + 900 * ahead, 25 * MathF.Sin(risen * MathF.PI)), 180 * (1 - risen));
        painter.Draw(Props.Hero, Rect.Around(default, new(250, 144)));
        painter.SetOrigin(default);
        if (risen == 0) painter.Draw(Art.Emoji("dizzy"), Rect.Around(new(-110, 90), new(100)));
        DrawButton(painter, Button, Icons.Play, Theme.Coral, IsTapping);
        DrawHand(painter, Button);
    }
}
