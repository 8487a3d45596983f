namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>Shows an enemy's remaining health above its head.</summary>
sealed class HealthBar : Drawable
{
    static readonly Color Color = Theme.Coral;

    public float Fraction = 1;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Area.Size.Y / 2, Theme.White);
        var inner = Area.Grown(-0.04f);
        painter.RoundedRect(inner, inner.Size.Y / 2, Theme.Mist);
        if (Fraction > 0) painter.RoundedRect(new Rect(inner.Min, new(float.Lerp(inner.Min.X + inner.Size.Y, inner.Max.X, Fraction), inner.Max.Y)), inner.Size.Y / 2, Color);
    }
}
