namespace Whale.Runners.BridgeRunner;

/// <summary>A coin that the runner collects by running into it.</summary>
sealed class jxqGoldController : Component
{
    const float Reach = 1.4f;

    public required Bridge Bridge { get; init; }

    protected override void OnUpdate()
    {
        var away = (Bridge.Runner - Node.Position) with { Y = 0 };
        if (away.Length() < Reach) Node.Get<Coin>()!.Take();
    }
}
