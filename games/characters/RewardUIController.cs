namespace Whale.Characters;

/// <summary>Opens a gift. The gift shakes and bursts, then its coins are counted.</summary>
sealed class RewardUIController : Component
{
    const float ShakeSeconds = 2;
    const float SecondsPerShake = 0.07f;
    const float SecondsPerCoin = 0.03f;

    public Picture animatedGiftBox;
    public Label congratsText, rewardText;
    public Sunburst sunburst;

    /// <summary>The content of the gift: a picture of a coin, and below it the number of coins.</summary>
    public Node reward;

    public Button closeButton;

    bool isRewarding;

    protected override void OnEnable() => Run(PlayReward());

    /// <summary>Ignores the back key until the coins are counted.</summary>
    protected override bool OnBack() => isRewarding;

    IEnumerator<Wait> PlayReward()
    {
        isRewarding = true;
        ShowClosedGift();
        // Add the coins before the animation, so that they aren't lost if the window is closed.
        var coins = DailyRewardController.Instance!.TakeReward();
        CoinManager.Instance!.AddCoins(coins);

        var shakeEnd = Time.Now + ShakeSeconds;
        while (Time.Now < shakeEnd)
        {
            ShakeGift();
            yield return Wait.Seconds(SecondsPerShake);
        }

        BurstGift();
        for (var coin = 1; coin <= coins; coin++)
        {
            rewardText.Text = $"{coin}";
            yield return Wait.Seconds(SecondsPerCoin);
        }

        Sound.Play(Sounds.LevelUp);
        Celebrate();
        congratsText.Node.Show();
        closeButton.Node.Show();
        isRewarding = false;
    }

    void ShowClosedGift()
    {
        congratsText.Node.Hide();
        reward.Hide();
        closeButton.Node.Hide();
        sunburst.RelativeSize = 0;
        animatedGiftBox.Node.Show();
        animatedGiftBox.Node.UniformScale = 1;
    }

    void ShakeGift()
    {
        animatedGiftBox.Node.LocalAngle = Random.Range(-10f, 10f);
        animatedGiftBox.Node.LocalScale = new(Random.Range(0.9f, 1.3f), Random.Range(0.9f, 1.3f), 1);
        Sound.Play(Sounds.Tick, volume: 0.5f);
    }

    void BurstGift()
    {
        Sound.Play(Sounds.Gift);
        animatedGiftBox.ShowBurst();
        animatedGiftBox.Node.Hide();
        reward.Show();
        sunburst.Animate(from: 0, to: 1, seconds: 0.4f, size => sunburst.RelativeSize = size).Ease(Ease.OutBack);
        Sound.Play(Sounds.CoinShower);
    }
}
