namespace Whale.Kit;

/// <summary>Lets a click on a button only ask, and the next one count if it comes soon: a slip throws nothing away.</summary>
sealed class ClickConfirmation : Component
{
    const float Seconds = 3;

    /// <summary>Who clicks again sooner hasn't seen what the click before did: it is the other half of a double click, or hammered.</summary>
    const float SecondsToSee = 0.5f;

    double clicked = double.NegativeInfinity;
    Color color;
    ButtonLook look = null!;

    /// <summary>The signs and texts on the button, each with its colour.</summary>
    (Drawable Writing, Color Color)[] written = [];

    /// <summary>Is seen meanwhile. A finger would say: tap here!</summary>
    public required Node Mark { get; init; }

    /// <summary>Whether there is something to lose now.</summary>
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
