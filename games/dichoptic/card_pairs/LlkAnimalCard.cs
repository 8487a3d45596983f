namespace Whale.Dichoptic.CardPairs;

/// <summary>A card with an animal on it. Two cards that are alike meet halfway and disappear together.</summary>
public sealed class LlkAnimalCard : Drawable
{
    public required int animalTypeId;
    public required Art animal;
    public required Color color;
    public required LlkGameManager gameManager;

    public bool isMatched { get; private set; }
    public bool isSelected { get; private set; }

    protected override void OnPointerClick()
    {
        if (!isMatched) gameManager.OnCardSelected(this);
    }

    public void SetSelected(bool selected)
    {
        isSelected = selected;
        Node.BringToFront();
        this.ScaleTo(selected ? 1.1f : 1, 0.1f);
    }

    public void MatchSuccess(LlkAnimalCard partner)
    {
        isMatched = true;
        Node.Add(new Group { BlocksPointer = false });
        Node.BringToFront();
        this.MoveToLocal((Node.LocalPosition2D + partner.Node.LocalPosition2D) / 2, 0.3f).Ease(Ease.InOut).Then(Vanish);
    }

    void Vanish()
    {
        this.ScaleTo(0, 0.2f).Ease(Ease.InBack).Then(Node.Destroy);
    }

    protected override void Draw(Painter painter) => Draw(painter, Area, animal, color, isSelected);

    public static void Draw(Painter painter, Rect area, Art animal, Color color, bool isSelected)
    {
        var unit = area.Size.X / 100;
        var low = area.Moved(new Vector2(0, -5 * unit));
        painter.Shadow(low, 16 * unit, 7 * unit, Theme.Ink.WithAlpha(0.25f));
        if (isSelected) painter.RoundedRect(new Rect(low.Min, area.Max).Grown(4 * unit), 20 * unit, Theme.Yellow);
        painter.RoundedRect(low, 16 * unit, Theme.Edge(Theme.White));
        painter.RoundedRect(area, 16 * unit, Theme.White);
        painter.RoundedRect(area.Grown(-6 * unit), 11 * unit, Color.Lerp(Theme.White, color, 0.35f));
        painter.Draw(animal, Rect.Around(area.Center, new(82 * unit)));
    }
}
