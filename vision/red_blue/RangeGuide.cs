namespace Whale.Vision.RedBlue;

/// <summary>Shows in small when to press while the range is measured: as soon as there are two pictures.</summary>
sealed class RangeGuide(Pair pair) : Example
{
    const float Farthest = 350;

    /// <summary>It tells nothing about the game.</summary>
    public override bool ComesBack => false;

    /// <summary>Whether the eyes turn inwards, as they will in the measurement, and don't part.</summary>
    public bool IsGathering { get; set; }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var distance = Moment < 0.65f ? Farthest * Ease.In(Moment / 0.65f) : 0;
        pair.Distance = IsGathering ? distance : -distance;
    }

    protected override void Draw(Painter painter)
    {
        var button = Rect.Around(new(Area.Middle.X, Area.Min.Y + 46), new(72));
        painter.Plate(button.Grown(4), 40, Theme.White);
        painter.Plate(button, 36, IsTapping ? Theme.Yellow : Theme.Night);
        painter.Draw(Signs.Check, button.Grown(-12));
        DrawHand(painter, button.Middle);
    }
}
