namespace Whale.Dichoptic.PairElimination;

/// <summary>An animal on a tile of the pier, or in a window of the ship.</summary>
public sealed class DxAnimal : Drawable
{
    const float SELECTED_SCALE = 1.1f;
    const float ANIMATION_DURATION = 0.1f;

    const float TileCornerRadius = 36;

    /// <summary>Index in <see cref="Animals.All"/>.</summary>
    public required int animalType;

    public required Action<DxAnimal> Clicked;

    public bool isSelected { get; private set; }

    /// <summary>Whether the animal is on the ship, or on its way there.</summary>
    public bool IsAboard { get; private set; }

    protected override void OnPointerClick()
    {
        if (!IsAboard) Clicked(this);
    }

    public void SetSelected(bool selected)
    {
        isSelected = selected;
        Node.BringToFront();
        this.ScaleTo(selected ? SELECTED_SCALE : 1, ANIMATION_DURATION).Ease(Ease.Smooth);
    }

    /// <summary>Moves the animal to a window of the ship and attaches it there. On the way, it is in front of all other animals.</summary>
    /// <param name="windowPosition">Position of the window, measured from the middle of the ship.</param>
    public Tween GoAboard(Ship ship, Vector2 windowPosition)
    {
        IsAboard = true;
        // A FadeGroup can also let taps through. Here, they reach the animals that this one passes.
        Node.Add(new FadeGroup { ReceivesPointer = false });
        this.StopTweens();
        Node.BringToFront();
        this.ScaleTo(Ship.WindowSize / Size.X, Ship.BoardingSeconds);
        var positionOnScreen = Ship.BerthPosition + windowPosition;
        var positionOnPier = positionOnScreen - Node.Parent!.LocalPosition2D;
        return this.MoveToLocal(positionOnPier, Ship.BoardingSeconds).Ease(Ease.InOut).Then(() =>
        {
            Node.SetParent(ship.Node, keepPosition: false);
            Node.LocalPosition2D = windowPosition;
        });
    }

    protected override void Draw(Painter painter)
    {
        if (IsAboard) painter.Draw(Animals.All[animalType], Area);
        else Draw(painter, Area, animalType, isSelected);
    }

    /// <summary>Draws a white tile with an animal on it.</summary>
    public static void Draw(Painter painter, Rect area, int animalType, bool isSelected)
    {
        // The white tile lies on a darker one, of which only the lower edge stays visible. This makes the tile look thick.
        var darkerTile = area.Moved(new Vector2(0, -9));
        painter.Shadow(darkerTile, TileCornerRadius, blur: 10, Theme.Ink.WithAlpha(0.25f));
        if (isSelected)
        {
            // The frame encloses both tiles.
            var frame = new Rect(darkerTile.Min, area.Max).Grown(8);
            painter.RoundedRect(frame, TileCornerRadius + 8, Theme.Yellow);
        }
        painter.RoundedRect(darkerTile, TileCornerRadius, Theme.DarkerShade(Theme.White));
        painter.RoundedRect(area, TileCornerRadius, Theme.White);
        painter.Draw(Animals.All[animalType], area.Grown(-7));
    }
}
