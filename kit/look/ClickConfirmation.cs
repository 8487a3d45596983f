namespace Whale.Kit;

/// <summary>
/// Makes a button ask for confirmation: the first click only shows a question mark, and a second click within a few seconds confirms.
/// </summary>
sealed class ClickConfirmation : Component
{
    const float MarkSeconds = 5;

    /// <summary>Height in points to which the question mark bounces.</summary>
    const float BounceHeight = 16;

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
        StopCoroutines();
        ShowMark(!isConfirmed);
        if (!isConfirmed) Run(HideMarkLater());
        return isConfirmed;
    }

    /// <summary>
    /// Hides the question mark after a few seconds, but not during a press. Otherwise, a grandparent who holds the mouse button for long
    /// would never confirm. Waits in real time, because many of these buttons are on a page that pauses the game.
    /// </summary>
    IEnumerator<Wait> HideMarkLater()
    {
        yield return Wait.RealSeconds(MarkSeconds);
        yield return Wait.While(() => button.IsHeld);
        HideMark();
    }

    void HideMark() => ShowMark(false);

    void ShowMark(bool isShown)
    {
        Mark.IsActive = isShown;
        look.Color = isShown ? Theme.Amber : usualColor;
        foreach (var (item, color) in content) item.Tint = isShown ? Theme.TextOn(Theme.Amber) : color;
        if (isShown)
        {
            var bounce = Mark.Animate(from: 0, to: BounceHeight, seconds: 0.3f, SetMarkHeight).Ease(Ease.InOut);
            bounce.PingPong().InRealTime().Repeat();
        }
        else
        {
            Mark.StopTweens();
        }
    }

    void SetMarkHeight(float height) => Mark.EffectOffset = new(0, height);
}
