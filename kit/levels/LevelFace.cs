namespace Whale.Kit;

/// <summary>Shows on the button of a level whether it is locked, won with some stars, or the next one to play.</summary>
sealed class LevelFace : Drawable
{
    const float StarSize = 50;

    static readonly Art Star = Art.Icon("star");
    static readonly Art Padlock = Art.Icon("locked");

    public required Levels Levels { get; init; }
    public required int Level { get; init; }
    public required Label Number { get; init; }

    bool IsOpen => Levels.IsOpen(Level);

    protected override void OnEnable()
    {
        var button = Node.GetAbove<Button>()!;
        button.IsInteractable = IsOpen;
        var color = Level == Levels.Next && !Levels.IsWon(Level) ? Theme.Coral : Theme.Blue;
        button.Node.Get<Cushion>()!.Color = color;
        Number.Tint = Theme.TextOn(color);
        Number.IsEnabled = IsOpen;
    }

    protected override void Draw(Painter painter)
    {
        if (!IsOpen) painter.Draw(Padlock, Rect.Around(Area.Middle, new(96)));
        else
            for (var i = 0; i < Levels.MostStars; i++)
            {
                var place = new Vector2((i - 1) * (StarSize + 2), Area.Min.Y + StarSize / 2);
                painter.Draw(Star, Rect.Around(place, new(StarSize)), color: i < Levels.StarsOf(Level) ? Color.White : Theme.Night.WithAlpha(0.3f));
            }
    }
}
