namespace Whale.Kit;

/// <summary>
/// Lets a panel's card jump forward a little when it is shown, over all that was said before, and tells when it is too high for its
/// buttons to be reached.
/// </summary>
sealed class Entrance : Component
{
    float height;

    public required Node Card { get; init; }

    protected override void OnEnable()
    {
        Effects.Hush(World);
        Card.StopTweens();
        Card.Zoom = 0.9f;
        Card.ScaleTo(1, 0.25f).Ease(Ease.OutBack).InRealTime();
    }

    protected override void OnLateUpdate()
    {
        if (Card.Get<Box>()!.Size.Y is var now && now == height) return;
        height = now;
        if (height > Screen.Size.Y) Log.Error($"The panel \"{Node.Name}\" is {height:0} points high and the screen {Screen.Size.Y}: use a Row, a List or a second page.");
    }
}
