namespace Whale.Runners.StripSwapper;

/// <summary>A run lasts until the monkey hits a stone. Each second is worth one point, and each coin ten.</summary>
public sealed class kpGameManager : Game
{
    /// <summary>When a stone is this close, the guide hand shows how to change sides.</summary>
    const float SwapDistance = 7;

    /// <summary>When a stone is this close, the guide hand shows how to jump.</summary>
    const float JumpDistance = 2.4f;

    /// <summary>
    /// Multiplier for the monkey's speed while the guide hand shows how to change sides, so that the child has time to follow.
    /// </summary>
    const float SwapSpeedFactor = 0.4f;

    /// <summary>Multiplier for the monkey's speed while the guide hand shows how to jump, so that the child has time to follow.</summary>
    const float JumpSpeedFactor = 0.12f;

    /// <summary>Points for each coin.</summary>
    public int coinValue = 10;

    public kpPlayer player;
    public Bridge bridge;
    public CameraFollower follower;
    public Node gameoverPanel;

    /// <summary>The points during a run.</summary>
    public Label currentScore;

    /// <summary>The points on the result page.</summary>
    public Label gameOverText;

    public int score { get; private set; }

    protected override SoundClip RoundMusic => Tunes.Space;

    protected override void OnCreate()
    {
        player.Died = SetGameOver;
        player.CoinFound = CollectCoin;
    }

    protected override void ResetRound()
    {
        SetScore(0);
        player.SpeedFactor = 1;
        player.ResetPlayer();
        bridge.ResetBridge();
        follower.JumpToTarget();
    }

    protected override void Begin()
    {
        player.Begin();
        Every(1, () => SetScore(score + 1));
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        var stone = bridge.Next;
        var distance = stone.Position2D.X - player.Node.Position2D.X;
        var button = player.ButtonToPressFor(stone);
        var isJump = button == player.jumpButton;
        var isTimeToPress = distance <= (isJump ? JumpDistance : SwapDistance);
        player.SpeedFactor = 1;
        if (!button || !isTimeToPress) return;

        ShowGuideHand(button);
        if (IsGuided) player.SpeedFactor = isJump ? JumpSpeedFactor : SwapSpeedFactor;
    }

    void CollectCoin(Node coin)
    {
        SetScore(score + coinValue);
        coin.ShowBurst(look: BurstLook.Sparkle);
        Sound.Play(Sounds.Coin, volume: 0.7f);
        coin.Destroy();
    }

    void SetScore(int newScore)
    {
        score = newScore;
        currentScore.Text = $"分数: {score}";
        gameOverText.Text = $"YOUR SCORE: {score}";
    }

    void SetGameOver()
    {
        ShakeScreen();
        Lose(gameoverPanel, closeUpOf: player);
    }

    /// <summary>Handles going back during a run. Opens the result page, from which going back leads to the first page.</summary>
    protected override void GoBack()
    {
        player.Halt();
        End(gameoverPanel, after: 0);
    }
}
