namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>Shows which special tile the child gets for clearing this many animals together.</summary>
sealed class Recipe(int kind, int animals, SpecialType special) : Drawable
{
    const float Animal = 78, Arrow = 62, Special = 142;

    public static Recipe Of(int kind, int animals, SpecialType special) =>
        Drawing(new Recipe(kind, animals, special), Animal + Arrow + Special, animals * Animal);

    protected override void Draw(Painter painter)
    {
        for (var i = 0; i < animals; i++)
            xxlTile.Draw(painter, Rect.Around(Area.Min + new Vector2(0.5f, i + 0.5f) * Animal, new(Animal * 0.92f)), kind);
        painter.Draw(Icons.Right, Rect.Around(new(Area.Min.X + Animal + Arrow / 2, 0), new(Arrow)), color: Theme.Ink);
        painter.Draw(Props.Specials[(int)special], Rect.Around(new(Area.Max.X - Special / 2, 0), new(Special)));
    }
}
