namespace Whale.Runners.StripSwapper;

/// <summary>A run lasts until the monkey hits a stone. Each second is worth one point, and each coin ten.</summary>
public sealed class kpGameManager : Game
{
    const int coinValue = 10;

    /// <summary>When a stone is this close, the guide hand shows how to change sides.</summary>
    const float Near = 7;

    /// <summary>When a stone is this close, the guide hand shows how to jump.</summary>
    const float NearForJump = 2.4f;

    /// <summary>
    /// Multiplier for the monkey's speed while the guide hand shows how to change sides, so that the child has time to follow.
    /// </summary>
    const float Slow = 0.4f;

    /// <summary>Multiplier for the monkey's speed while the guide hand shows how to jump, so that the child has time to follow.</summary>
    const float SlowForJump = 0.12f;

    public kpPlayer player;
    public Strip strip;
    public CameraFollower follower;
    public Node gameoverPanel;
    public Label currentScore, gameOverText;

    public int score { get; private set; }

    protected override void OnCreate() => (player.Died, player.CoinFound) = (SetGameOver, CollectCoin);

    protected override void ResetRound()
    {
        Add(-score);
        player.SpeedFactor = 1;
        player.ResetPlayer();
        strip.ResetStrip();
        follower.JumpToTarget();
    }

    protected override void Begin()
    {
        player.Begin();
        Every(1, () => Add(1));
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        var stone = strip.Next;
        var next = player.ButtonToPass(stone);
        if (stone.Position2D.X - player.Node.Position2D.X > (next == player.jumpButton ? NearForJump : Near)) next = null;
        player.SpeedFactor = !ShowGuideHand(next) ? 1 : next == player.jumpButton ? SlowForJump : Slow;
    }

    /// <summary>Ends the run and shows the points before the child leaves.</summary>
    protected override void GoBack()
    {
        player.Halt();
        End(gameoverPanel, after: 0);
    }

    void CollectCoin(Node coin)
    {
        Add(coinValue);
        coin.ShowBurst(look: BurstLook.Sparkle);
        Sound.Play(Sounds.Coin, 0.7f);
        coin.Destroy();
    }

    void Add(int points)
    {
        score += points;
        (currentScore.Text, gameOverText.Text) = ($"分数: {score}", $"YOUR SCORE: {score}");
    }

    void SetGameOver()
    {
        ShakeScreen();
        LoseUnlessRecord(gameoverPanel, victim: player);
    }
}
