namespace Whale.Jumps.FallingFloors;

/// <summary>
/// The platforms rise towards the spikes. The guide hand holds the arrow button, and the panda walks off a platform and glides to the next.
/// </summary>
sealed class WalkingDemo : Demo
{
    const float Edge = 0.55f;

    protected override float PressSeconds => 1.3f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        for (var x = -300; x <= 300; x += 150) painter.Draw(Props.Spikes, Rect.Around(new(x, 191), new(154, 38)));
        var rise = 50 * LoopProgress;
        Platform(new(-270, -60 + rise));
        Platform(new(40, -200 + rise));
        var fall = Ease.In(Math.Clamp((PressProgress - Edge) / (1 - Edge), 0, 1));
        var panda = new Vector2(-290 + 270 * PressProgress, 6 + rise - 140 * fall);
        if (fall is > 0 and < 1) painter.Draw(Props.Umbrella, Rect.Around(panda + new Vector2(0, 80), new(100)));
        painter.Draw(Props.Panda, Rect.Around(panda, new(110)));
        DrawButton(painter, new(330, -110), Icons.Right, Theme.Blue, IsTapping);
        DrawHand(painter, new(330, -110));

        void Platform(Vector2 at) => painter.Draw(Props.Plank, Rect.Around(at, Props.Plank.Size * 0.75f));
    }
}
