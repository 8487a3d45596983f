namespace Whale.MatchPuzzles.FruitBoss;

/// <summary>A hand that taps two fruits worth swapping, for whoever hasn't swapped any for a while.</summary>
public sealed class Guide : Drawable
{
    const float FirstPatience = 1.5f;
    const float Patience = 10;
    const float Round = 2.4f;

    /// <summary>From the tip of the finger to the middle of the hand, in sizes of the hand.</summary>
    static readonly Vector2 Palm = new(0.1f, -0.46f);

    float waited = Patience - FirstPatience;
    (Cell One, Cell Other)? swap;

    public required FrGameManager Game { get; init; }

    protected override void OnUpdate()
    {
        waited = Game.isProcessing || !Game.IsPlaying ? 0 : waited + Time.Delta;
        swap = waited < Patience ? null : Game.FindSwap();
    }

    protected override void Draw(Painter painter)
    {
        if (swap is not var (one, other)) return;
        var moment = (waited - Patience) % Round / Round;
        var way = Ease.Smooth(Math.Clamp((moment - 0.35f) / 0.25f, 0, 1));
        var size = moment is > 0.2f and < 0.3f or > 0.65f and < 0.75f ? 1.25f : 1.4f;
        var tip = Vector2.Lerp(PlaceOf(one), PlaceOf(other), way);
        var fading = Theme.White.WithAlpha(MathF.Min(1, (1 - moment) * 6));
        painter.Draw(Example.Hand, Rect.Around(tip + Palm * size, new Vector2(size)), color: fading);
    }

    Vector2 PlaceOf(Cell cell) => Game.board.Node.Position2D + Game.board.PlaceOf(cell);
}
