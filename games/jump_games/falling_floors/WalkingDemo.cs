namespace Whale.Jumps.FallingFloors;

/// <summary>
/// The platforms rise towards the spikes. The guide hand holds the arrow button, and the panda walks off a platform and glides to the next.
/// </summary>
sealed class WalkingDemo : Demo
{
    /// <summary>The panda reaches the edge of its platform after this fraction of the press.</summary>
    const float EdgeProgress = 0.55f;

    static readonly Vector2 ButtonPosition = new(330, -110);

    protected override float PressSeconds => 1.3f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        for (var x = -300; x <= 300; x += 150) painter.Draw(Props.Spikes, Rect.Around(new(x, 191), new(154, 38)));

        var rise = 50 * LoopProgress;
        DrawPlatform(painter, new(-270, -60 + rise));
        DrawPlatform(painter, new(40, -200 + rise));
        DrawPanda(painter, rise);
        DrawButton(painter, ButtonPosition, Icons.Right, Theme.Blue, IsPressing);
        DrawHand(painter, ButtonPosition);
    }

    static void DrawPlatform(Painter painter, Vector2 center)
    {
        var size = Props.Plank.Size * 0.75f;
        painter.Draw(Props.Plank, Rect.Around(center, size));
    }

    /// <param name="rise">Height by which the platforms have risen.</param>
    void DrawPanda(Painter painter, float rise)
    {
        var fallProgress = Ease.In(Math.Clamp((PressProgress - EdgeProgress) / (1 - EdgeProgress), 0, 1));
        var panda = new Vector2(-290 + 270 * PressProgress, 6 + rise - 140 * fallProgress);
        var isGliding = fallProgress is > 0 and < 1;
        if (isGliding) painter.Draw(Props.Umbrella, Rect.Around(panda + new Vector2(0, 80), new(100)));
        painter.Draw(Props.Panda, Rect.Around(panda, new(110)));
    }
}
