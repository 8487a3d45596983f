namespace Whale.Kit;

/// <summary>Shows on a level's button whether the level is locked, won or the next one to play.</summary>
sealed class LevelButtonLook : Drawable
{
    static readonly Art Star = Art.Emoji("star");
    static readonly Art Padlock = Art.Emoji("locked");

    public required Levels Levels { get; init; }
    public required int Level { get; init; }
    public required Label Number { get; init; }

    bool IsUnlocked => Levels.IsUnlocked(Level);

    protected override void OnEnable()
    {
        var button = Node.GetInParents<Button>()!;
        button.IsInteractable = IsUnlocked;
        var isNext = Level == Levels.Next && !Levels.IsWon(Level); // If all levels are won, Next is the last one.
        var color = isNext ? Theme.Coral : Theme.Blue;
        button.Node.Get<ButtonLook>()!.Color = color;
        Number.Tint = Theme.TextOn(color);
        Number.IsEnabled = IsUnlocked;
        Number.At(0, Levels.IsWon(Level) ? 28 : 0); // above the star
    }

    protected override void Draw(Painter painter)
    {
        if (!IsUnlocked) painter.Draw(Padlock, Rect.Around(Area.Center, new(96)));
        else if (Levels.IsWon(Level)) painter.Draw(Star, Rect.Around(new(0, Area.Min.Y + 30), new(60)));
    }
}
