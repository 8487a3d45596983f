namespace Whale.Kit;

/// <summary>
/// Makes a button ask for confirmation: the first click only shows a question mark, and a second click within a few seconds confirms.
/// </summary>
sealed class ClickConfirmation : Component
{
    const float Seconds = 3;

    /// <summary>
    /// After a click, further clicks are ignored for this many seconds, so that a double click doesn't count as a confirmation.
    /// </summary>
    const float SecondsToSee = 0.5f;

    double clicked = double.NegativeInfinity;
    Color color;
    ButtonLook look = null!;

    /// <summary>The icons and texts on the button, with their normal colours.</summary>
    (Drawable Writing, Color Color)[] written = [];

    /// <summary>
    /// The question mark that appears after the first click. Unlike a pointing hand, it doesn't invite the child to click again.
    /// </summary>
    public required Node Mark { get; init; }

    /// <summary>Returns whether a click needs confirmation at the moment.</summary>
    public required Func<bool> IsNeeded { get; init; }

    protected override void OnCreate()
    {
        look = Node.Get<ButtonLook>()!;
        color = look.Color;
        written = [.. Node.GetAllInChildren<Drawable>().Where(drawable => drawable is Label or Picture { Art.IsIcon: true }).Select(writing => (writing, writing.Tint))];
        Node.Get<Button>()!.AcceptsClick = IsAnswer;
        Withdraw();
    }

    protected override void OnDisable() => Withdraw();

    bool IsAnswer()
    {
        var hasSeen = Time.RealNow - clicked >= SecondsToSee;
        clicked = Time.RealNow;
        if (!hasSeen) return false;
        var counts = Mark.IsActive || !IsNeeded();
        Cancel(Withdraw);
        Show(!counts);
        if (!counts) After(Seconds, Withdraw);
        return counts;
    }

    void Withdraw() => Show(false);

    void Show(bool isAsked)
    {
        Mark.IsActive = isAsked;
        look.Color = isAsked ? Theme.Amber : color;
        foreach (var (writing, own) in written) writing.Tint = isAsked ? Theme.TextOn(Theme.Amber) : own;
        if (isAsked) Mark.MoveBy(new(0, 16), 0.3f).Ease(Ease.InOut).PingPong().Repeat();
        else Mark.StopTweens();
    }
}
