namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>Shows which special tile the child gets for clearing this many animals together.</summary>
/// <param name="kind">Index of the animal in <see cref="Props.Kinds"/>.</param>
sealed class Recipe(int kind, int animalCount, SpecialType special) : Drawable
{
    const float AnimalSize = 78;
    const float ArrowSize = 62;
    const float SpecialSize = 142;

    public static Recipe Of(int kind, int animalCount, SpecialType special) =>
        Drawing(new Recipe(kind, animalCount, special), AnimalSize + ArrowSize + SpecialSize, animalCount * AnimalSize);

    protected override void Draw(Painter painter)
    {
        for (var i = 0; i < animalCount; i++)
        {
            var animalCenter = Area.Min + new Vector2(0.5f, i + 0.5f) * AnimalSize;
            xxlTile.Draw(painter, Rect.Around(animalCenter, new(AnimalSize * 0.92f)), kind);
        }

        var arrowCenter = new Vector2(Area.Min.X + AnimalSize + ArrowSize / 2, 0);
        painter.Draw(Icons.Right, Rect.Around(arrowCenter, new(ArrowSize)), color: Theme.Ink);

        var specialCenter = new Vector2(Area.Max.X - SpecialSize / 2, 0);
        painter.Draw(Props.Specials[(int)special], Rect.Around(specialCenter, new(SpecialSize)));
    }
}
