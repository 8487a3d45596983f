namespace Whale.Dichoptic.CardPairs;

/// <summary>A card with an animal on it. Two cards that are alike meet halfway and disappear together.</summary>
public sealed class LlkAnimalCard : Drawable
{
    /// <summary>Two cards with the same number form a pair.</summary>
    public required int animalTypeId;

    public required Art picture;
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

    /// <summary>Moves the card halfway to its partner, where both disappear.</summary>
    public void MatchSuccess(LlkAnimalCard partner)
    {
        isMatched = true;
        // Lets taps through to the cards that this one passes. Nothing fades here.
        Node.Add(new FadeGroup { ReceivesPointer = false });
        Node.BringToFront();
        var meetingPoint = (Node.LocalPosition2D + partner.Node.LocalPosition2D) / 2;
        this.MoveToLocal(meetingPoint, 0.3f).Ease(Ease.InOut).Then(Vanish);
    }

    void Vanish() => this.ScaleTo(0, 0.2f).Ease(Ease.InBack).Then(Node.Destroy);

    protected override void Draw(Painter painter) => Draw(painter, Area, picture, color, isSelected);

    public static void Draw(Painter painter, Rect area, Art picture, Color color, bool isSelected)
    {
        // All lengths are in hundredths of the card's width.
        var unit = area.Size.X / 100;
        // A darker copy of the card, of which only the lower edge stays visible. It makes the card look thick.
        var lowerEdge = area.Moved(new Vector2(0, -5 * unit));
        painter.Shadow(lowerEdge, radius: 16 * unit, blur: 7 * unit, Theme.Ink.WithAlpha(0.25f));
        if (isSelected)
        {
            // The frame also encloses the lower edge.
            var frame = new Rect(lowerEdge.Min, area.Max).Grown(4 * unit);
            painter.RoundedRect(frame, 20 * unit, Theme.Yellow);
        }
        painter.RoundedRect(lowerEdge, 16 * unit, Theme.DarkerShade(Theme.White));
        painter.RoundedRect(area, 16 * unit, Theme.White);
        painter.RoundedRect(area.Grown(-6 * unit), 11 * unit, Color.Lerp(Theme.White, color, 0.35f));
        painter.Draw(picture, Rect.Around(area.Center, new(82 * unit)));
    }
}
