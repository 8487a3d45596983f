namespace Whale.Runners.BridgeRunner;

/// <summary>A coin that the runner collects by running into it.</summary>
sealed class jxqGoldController : Component
{
    /// <summary>Horizontal distance from the runner at which the coin is collected.</summary>
    const float CollectingDistance = 1.4f;

    public required Bridge Bridge { get; init; }

    protected override void OnUpdate()
    {
        var horizontalOffset = (Bridge.RunnerPosition - Node.Position) with { Y = 0 };
        if (horizontalOffset.Length() < CollectingDistance) Node.Get<Coin>()!.Take();
    }
}
