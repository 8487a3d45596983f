namespace Whale.Jumps.FallingFloors;

/// <summary>The hand holds the arrow, and the panda walks off its floor and glides to the next.</summary>
sealed class WalkingExample : Example
{
    const float Edge = 0.55f;

    protected override float PressSeconds => 1.3f;

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        var rise = 40 * Moment;
        Floor(new(-270, 10 + rise));
        Floor(new(40, -190 + rise));
        var fall = Ease.In(Math.Clamp((PressShare - Edge) / (1 - Edge), 0, 1));
        var panda = new Vector2(-290 + 270 * PressShare, 76 + rise - 200 * fall);
        if (fall is > 0 and < 1) painter.Draw(Props.Umbrella, Rect.Around(panda + new Vector2(0, 90), new(120)));
        painter.Draw(Props.Panda, Rect.Around(panda, new(110)));
        DrawButton(painter, new(330, -110), Signs.Right, Theme.Blue, IsTapping);
        DrawHand(painter, new(330, -110));

        void Floor(Vector2 at) => painter.Draw(Props.Plank, Rect.Around(at, Props.Plank.Size * 0.75f));
    }
}
