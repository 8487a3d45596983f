namespace Whale.PlacementPuzzles.MemoryCards;

/// <summary>A card with an animal on its front.</summary>
public sealed class FcCard : Drawable
{
    static readonly Art Paw = Art.Icon("flat-paw-print");

    public required Art frontImage;
    public required FcGameManager gameManager;

    /// <summary>Whether the front is towards the child. It changes when the card is halfway through its turn.</summary>
    bool showsFront = true;

    /// <summary>Whether the card lies face up, or is being turned face up.</summary>
    public bool isFlipped { get; private set; } = true;

    /// <summary>Whether the child sees the animal. A pause hides all animals, so that the child gains no time to remember them.</summary>
    public bool IsFrontVisible => showsFront && !Time.IsPaused;

    protected override void OnPointerClick() => gameManager.OnCardClicked(this);

    public Coroutine FlipCard(bool toFront)
    {
        // The child may tap a card that is still turning back.
        StopCoroutines();
        this.StopTweens();
        isFlipped = toFront;
        return Run(FlipAnimation());
    }

    IEnumerator<Wait> FlipAnimation()
    {
        yield return this.ScaleTo(new Vector3(0, 1, 1), gameManager.flipDuration / 2).Ease(Ease.Linear);
        showsFront = isFlipped;
        yield return this.ScaleTo(Vector3.One, gameManager.flipDuration / 2).Ease(Ease.Linear);
    }

    protected override void Draw(Painter painter) => Draw(painter, Area, IsFrontVisible ? frontImage : null);

    /// <param name="front">Picture on the front, or null to draw the back of the card.</param>
    public static void Draw(Painter painter, Rect area, Art? front)
    {
        var size = area.Size.X;
        var radius = size * 0.16f;
        var color = front == null ? Theme.Purple : Theme.White;
        var lowerEdge = area.Moved(new Vector2(0, -size * 0.04f));
        painter.Shadow(lowerEdge, radius, size * 0.06f, Theme.Ink.WithAlpha(0.25f));
        painter.RoundedRect(lowerEdge, radius, Theme.DarkerShade(color));
        painter.RoundedRect(area, radius, color);
        if (front != null)
        {
            painter.Draw(front, area.Grown(-size * 0.12f));
            return;
        }
        painter.RoundedOutline(area.Grown(-size * 0.06f), radius * 0.7f, size * 0.02f, Theme.White.WithAlpha(0.5f));
        painter.Draw(Paw, area.Grown(-size * 0.24f), color: Theme.White.WithAlpha(0.8f));
    }
}
