namespace Whale.Kit;

/// <summary>
/// Makes a button ask for confirmation: the first click only shows a question mark, and a second click within a few seconds confirms.
/// </summary>
sealed class ClickConfirmation : Component
{
    const float MarkSeconds = 5;

    /// <summary>Seconds until the question mark of a button that is still held down tries to disappear again.</summary>
    const float SecondsBetweenChecks = 1;

    double lastClickTime = double.NegativeInfinity;
    Color usualColor;
    Button button = null!;
    ButtonLook look = null!;

    /// <summary>The icons and texts on the button, with their normal colours.</summary>
    (Drawable Item, Color Color)[] content = [];

    /// <summary>
    /// The question mark that appears after the first click. It isn't a pointing hand, because that would invite the child to click again.
    /// </summary>
    public required Node Mark { get; init; }

    /// <summary>Returns whether a click needs confirmation at the moment.</summary>
    public required Func<bool> IsNeeded { get; init; }

    protected override void OnCreate()
    {
        button = Node.Get<Button>()!;
        look = Node.Get<ButtonLook>()!;
        usualColor = look.Color;
        var textsAndIcons = Node.GetAllInChildren<Drawable>().Where(drawable => drawable is Label or Picture { Art.IsIcon: true });
        content = [.. textsAndIcons.Select(item => (item, item.Tint))];
        button.AcceptsClick = HandleClick;
        HideMark();
    }

    protected override void OnDisable() => HideMark();

    /// <summary>
    /// Returns true if a click counts. Otherwise, shows the question mark. A click that follows another one too early is ignored, so neither
    /// a double click nor a series of fast taps confirms.
    /// </summary>
    bool HandleClick()
    {
        var isTooEarly = Time.RealNow - lastClickTime < Pointer.DoubleClickSeconds;
        lastClickTime = Time.RealNow;
        if (isTooEarly) return false;

        var isConfirmed = Mark.IsActive || !IsNeeded();
        Cancel(HideMarkUnlessPressed);
        ShowMark(!isConfirmed);
        if (!isConfirmed) After(MarkSeconds, HideMarkUnlessPressed);
        return isConfirmed;
    }

    /// <summary>
    /// Hides the question mark, but not during a press. Otherwise, a grandparent who holds the mouse button for long would never confirm.
    /// </summary>
    void HideMarkUnlessPressed()
    {
        if (button.IsHeld) After(SecondsBetweenChecks, HideMarkUnlessPressed);
        else HideMark();
    }

    void HideMark() => ShowMark(false);

    void ShowMark(bool isShown)
    {
        Mark.IsActive = isShown;
        look.Color = isShown ? Theme.Amber : usualColor;
        foreach (var (item, color) in content) item.Tint = isShown ? Theme.TextOn(Theme.Amber) : color;
        if (isShown) Mark.MoveBy(new(0, 16), 0.3f).Ease(Ease.InOut).PingPong().Repeat();
        else Mark.StopTweens();
    }
}
