namespace Whale.Runners.FruitJumper;

/// <summary>A coin in a bubble. It drifts above the fruit, and disappears after a while.</summary>
public sealed class ggtgCoin : Component
{
    /// <summary>
    /// Speed in units per second. Below 0.7, the coin disappears before it reaches the fruit, unless <see cref="destroyTime"/> is longer.
    /// </summary>
    public float speed = 1.8f;

    /// <summary>Seconds until the coin disappears.</summary>
    public float destroyTime = 15;

    /// <summary>Points for the coin.</summary>
    public int coinValue = 10;

    public ggtgGameManager game;
    public Node look;

    protected override void OnStart()
    {
        Node.DestroyAfter(destroyTime);
        this.OnLeaveView(Node.Destroy);
        look.MoveBy(new(0, 0.3f), 1).Ease(Ease.InOut).PingPong().Repeat();
    }

    protected override void OnUpdate()
    {
        if (game.IsPlaying) Node.Position2D += new Vector2(speed * Time.Delta, 0);
    }

    protected override void OnContactStart(Contact contact)
    {
        var isFruit = contact.OtherNode.Tag == "Player";
        if (!isFruit || !game.IsPlaying) return;
        game.AddScore(coinValue);
        this.ShowFloatingText($"+{coinValue}");
        this.ShowBurst(look: BurstLook.Bubbles);
        Sound.Play(Sounds.Coin, volume: 0.6f);
        Node.Destroy();
    }
}
