namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>Shows an enemy's remaining health above its head.</summary>
sealed class HealthBar : Drawable
{
    static readonly Color Color = Theme.Coral;

    /// <summary>Remaining health, from 0 to 1.</summary>
    public float Fraction = 1;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Area.Size.Y / 2, Theme.White);
        var inner = Area.Grown(-0.04f);
        var height = inner.Size.Y;
        painter.RoundedRect(inner, height / 2, Theme.Mist);
        if (Fraction <= 0) return;

        // Even the shortest bar is as long as it is high, so that its round ends fit.
        var right = float.Lerp(inner.Min.X + height, inner.Max.X, Fraction);
        painter.RoundedRect(new Rect(inner.Min, new(right, inner.Max.Y)), height / 2, Color);
    }
}
