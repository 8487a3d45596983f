namespace Whale.Kit;

/// <summary>Lets a panel's card jump forward a little when it is shown, over all that was said before.</summary>
sealed class Entrance : Component
{
    public required Node Card { get; init; }

    protected override void OnEnable()
    {
        Effects.Hush(World);
        Card.StopTweens();
        Card.Zoom = 0.9f;
        Card.ScaleTo(1, 0.25f).Ease(Ease.OutBack).InRealTime();
    }
}
