namespace Whale.Dichoptic.PairElimination;

/// <summary>An animal on a tile of the pier, or in a window of the ship.</summary>
public sealed class DxAnimal : Drawable
{
    const float SELECTED_SCALE = 1.1f;
    const float ANIMATION_DURATION = 0.1f;

    /// <summary>Index in <see cref="Animals.All"/>.</summary>
    public required int animalType;

    public required Action<DxAnimal> Clicked;

    public bool isSelected { get; private set; }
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
    public Tween GoAboard(Ship ship, Vector2 window)
    {
        IsAboard = true;
        Node.Add(new Group { BlocksPointer = false });
        this.StopTweens();
        Node.BringToFront();
        this.ScaleTo(Ship.WindowSize / Size.X, Ship.BoardingTime);
        return this.MoveToLocal(Ship.Berth + window - Node.Parent!.LocalPosition2D, Ship.BoardingTime).Ease(Ease.InOut).Then(() =>
        {
            Node.SetParent(ship.Node, keepPosition: false);
            Node.LocalPosition2D = window;
        });
    }

    protected override void Draw(Painter painter)
    {
        if (IsAboard) painter.Draw(Animals.All[animalType], Area);
        else Draw(painter, Area, animalType, isSelected);
    }

    public static void Draw(Painter painter, Rect area, int animal, bool isSelected)
    {
        var low = area.Moved(new Vector2(0, -9));
        painter.Shadow(low, 36, 10, Theme.Ink.WithAlpha(0.25f));
        if (isSelected) painter.RoundedRect(new Rect(low.Min, area.Max).Grown(8), 44, Theme.Yellow);
        painter.RoundedRect(low, 36, Theme.Edge(Theme.White));
        painter.RoundedRect(area, 36, Theme.White);
        painter.Draw(Animals.All[animal], area.Grown(-7));
    }
}
