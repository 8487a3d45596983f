namespace Whale.Runners.BridgeRunner;

/// <summary>A coin that turns and bobs over the bridge until the runner takes it.</summary>
sealed class jxqGoldController : Component
{
    const float Reach = 1.4f;

    float height;
    bool isTaken;

    public required Bridge Bridge { get; init; }

    protected override void OnStart() => height = Node.Position.Y;

    protected override void OnUpdate()
    {
        Node.Rotation = Angles.Turn(0, (float)(Time.Now * 200 % 360), 0);
        if (isTaken) return;
        Node.Position = Node.Position with { Y = height + 0.25f * MathF.Sin((float)(Time.Now % 1 * Math.Tau)) };
        if ((Bridge.Runner - Node.Position) with { Y = 0 } is var away && away.Length() > Reach) return;
        isTaken = true;
        Sound.Play(Sounds.Coin);
        CoinManager.Instance!.AddCoins(1);
        Node.MoveTo3D(Node.LocalPosition + Vector3.UnitY * 15, 1).Ease(Ease.In).Then(Node.Destroy);
    }
}
