namespace Whale.Jumps.TwoBalls;

/// <summary>Turns and bobs until a ball touches it.</summary>
public sealed class sqtzCoinController : Component
{
    const float AngularSpeed = 45;
    const float BounceHeight = 0.25f;

    bool isTaken;

    protected override void OnStart() => Node.MoveBy(new(0, BounceHeight), 0.5f).Ease(Ease.Linear).Swing().Repeat();

    protected override void OnUpdate() => Node.Rotation = Angles.Turn(0, (float)(Time.Now * AngularSpeed % 360), 0);

    public void Take()
    {
        if (isTaken) return;
        isTaken = true;
        CoinManager.Instance!.AddCoins(1);
        Sound.Play(Sounds.Coin);
        Node.StopTweens();
        Node.MoveBy(new(0, 10), 0.5f).Ease(Ease.In).Then(Node.Destroy);
    }
}
