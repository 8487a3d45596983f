namespace Whale.TapGames.ProtectCat;

/// <summary>The guide hand drags the umbrella under an apple, which bounces off.</summary>
sealed class UmbrellaDemo : Demo
{
    /// <summary>Progress of the demo, from 0 to 1, at which the apple hits the umbrella.</summary>
    const float HitProgress = 0.72f;

    static readonly Art Apple = Art.Emoji("red-apple");

    protected override float PressSeconds => 1.1f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        var catBody = Props.Cat;
        painter.Draw(catBody, Rect.Around(new(0, -130), new(350, 150)));
        painter.Draw(Art.Emoji("cat-face"), Rect.Around(new(-110, -100), new(115)));

        // The apple falls on the right (1) and on the left (-1) in turn.
        var side = Repetition % 2 == 0 ? 1 : -1;
        var umbrellaStart = new Vector2(-side * 130, 10);
        var umbrellaEnd = new Vector2(side * 110, 10);
        // The umbrella arrives after two thirds of the press, before the apple.
        var dragProgress = Ease.Smooth(MathF.Min(1, PressProgress * 1.5f));
        var umbrella = Vector2.Lerp(umbrellaStart, umbrellaEnd, dragProgress);
        painter.Draw(Props.Umbrella, Rect.Around(umbrella, new(204, 120)));
        painter.Draw(Apple, Rect.Around(ApplePosition(umbrellaEnd.X, side), new(80)));
        DrawHand(painter, umbrella - new Vector2(0, 50));
    }

    /// <summary>Returns the position of the apple, which falls on the outer half of the umbrella and flies away to that side.</summary>
    Vector2 ApplePosition(float umbrellaX, int side)
    {
        if (LoopProgress < HitProgress) return new(umbrellaX + side * 30, float.Lerp(240, 95, LoopProgress / HitProgress));
        var flightProgress = LoopProgress - HitProgress;
        return new(umbrellaX + side * (30 + 600 * flightProgress), 95 + 500 * flightProgress);
    }
}
