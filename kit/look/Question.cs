namespace Whale.Kit;

/// <summary>Lets the first click on a button only ask, and the next one count if it comes soon.</summary>
sealed class Question : Component
{
    const float Seconds = 3;

    /// <summary>What is read on the button meanwhile.</summary>
    public required Node Text { get; init; }

    protected override void OnCreate()
    {
        Node.Get<Button>()!.Counts = IsAnswer;
        Withdraw();
    }

    protected override void OnDisable() => Withdraw();

    bool IsAnswer()
    {
        var isAsked = Text.IsActive;
        Cancel(Withdraw);
        Show(!isAsked);
        if (!isAsked) After(Seconds, Withdraw);
        return isAsked;
    }

    void Withdraw() => Show(false);

    void Show(bool isAsked)
    {
        Text.IsActive = isAsked;
        Node.Get<Cushion>()!.Color = isAsked ? Theme.Coral : Theme.Blue;
    }
}
