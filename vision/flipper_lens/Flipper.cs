namespace Whale.Vision.FlipperLens;

/// <summary>A lens flipper: a handle with two pairs of lenses. The child flips it before each new letter.</summary>
sealed class Flipper : Drawable
{
    /// <summary>Duration of a flip in the game, in seconds.</summary>
    const float TurnTime = 0.25f;

    /// <summary>Duration of a flip in the demo, in seconds. The demo is slow, so that children can follow it.</summary>
    const float TurnTimeByHand = 0.7f;

    const float HandSize = 100;

    static readonly Color[] Lenses = [Theme.Blue.WithAlpha(0.55f), Theme.Coral.WithAlpha(0.55f)];

    int turns;
    float turned;

    /// <summary>Seconds between two flips in the demo, where a hand flips the lenses. 0 in the game.</summary>
    public float Pause { get; init; }

    public void Turn() => turns++;

    protected override void OnEnable()
    {
        CancelCalls();
        if (Pause > 0) Every(Pause, Turn);
    }

    protected override void OnUpdate() => turned = MathF.Min(turns, turned + Time.Delta / (Pause > 0 ? TurnTimeByHand : TurnTime));

    protected override void Draw(Painter painter)
    {
        var size = Area.Size.X;
        var shown = MathF.Floor(turned) + Ease.Smooth(turned % 1);
        painter.RoundedRect(Rect.Around(Area.Center, new(size, 20)), 10, Theme.Ink);
        for (var pair = 0; pair < Lenses.Length; pair++)
        {
            var height = MathF.Cos((shown + pair) * MathF.PI);
            foreach (var side in (ReadOnlySpan<float>)[-0.25f, 0.25f])
            {
                var center = Area.Center + new Vector2(side, height * 0.24f) * size;
                var lens = Rect.Around(center, new Vector2(0.42f, 0.42f * MathF.Abs(height)) * size);
                painter.RoundedRect(lens, size, Lenses[pair]);
                painter.RoundedOutline(lens, size, 10, Theme.Ink);
            }
        }
        if (Pause == 0) return;
        var lift = MathF.Sin(turned % 1 * MathF.PI) * 0.5f;
        painter.Draw(Demo.Hand, Rect.Around(Area.Center + new Vector2(0.5f, lift - 0.35f) * size, new(HandSize)));
    }
}
