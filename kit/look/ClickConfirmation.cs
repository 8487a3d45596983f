namespace Whale.Kit;

/// <summary>Makes the first click on a button only ask, and the next one count if it comes soon. So a slip loses nothing.</summary>
sealed class ClickConfirmation : Component
{
    const float Seconds = 3;

    /// <summary>
    /// Seconds in which another click is ignored. It is part of a double click or of hammering, and the player hasn't seen the question
    /// yet.
    /// </summary>
    const float SecondsToSee = 0.5f;

    double clicked = double.NegativeInfinity;
    Color color;
    ButtonLook look = null!;

    /// <summary>The signs and texts on the button, with their usual colours.</summary>
    (Drawable Writing, Color Color)[] written = [];

    /// <summary>The question mark that is shown after the first click. A pointing finger would invite the child to tap again.</summary>
    public required Node Mark { get; init; }

    /// <summary>Returns whether there is something to lose now.</summary>
    public required Func<bool> IsNeeded { get; init; }

    protected override void OnCreate()
    {
        look = Node.Get<ButtonLook>()!;
        color = look.Color;
        written = [.. Node.GetAll<Drawable>().Where(drawable => drawable is Label or Picture { Art.IsSign: true }).Select(writing => (writing, writing.Tint))];
        Node.Get<Button>()!.Counts = IsAnswer;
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
