namespace Whale.TapGames.ProtectCat;

/// <summary>The guide hand drags the umbrella under an apple, which bounces off.</summary>
sealed class UmbrellaDemo : Demo
{
    const float Hit = 0.72f;

    static readonly Art Apple = Art.Emoji("red-apple");

    protected override float PressSeconds => 1.1f;

    protected override void Draw(Painter painter)
    {
        var side = Repetition % 2 == 0 ? 1 : -1;
        var (from, to) = (new Vector2(-side * 130, 10), new Vector2(side * 110, 10));
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        painter.Draw(Props.Cat, Rect.Around(new(0, -130), new(350, 150)));
        painter.Draw(Art.Emoji("cat-face"), Rect.Around(new(-110, -100), new(115)));

        var umbrella = Vector2.Lerp(from, to, Ease.Smooth(MathF.Min(1, PressProgress * 1.5f)));
        painter.Draw(Props.Umbrella, Rect.Around(umbrella, new(204, 120)));
        var apple = LoopProgress < Hit
            ? new Vector2(to.X + side * 30, float.Lerp(240, 95, LoopProgress / Hit))
            : new Vector2(to.X + side * (30 + 600 * (LoopProgress - Hit)), 95 + 500 * (LoopProgress - Hit));
        painter.Draw(Apple, Rect.Around(apple, new(80)));
        DrawHand(painter, umbrella - new Vector2(0, 50));
    }
}
