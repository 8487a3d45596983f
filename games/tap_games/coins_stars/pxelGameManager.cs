namespace Whale.TapGames.CoinsStars;

/// <summary>Lets coins and stars fall, for as long as the child likes, and more at a time as it goes on.</summary>
public sealed class pxelGameManager : Component
{
    const float pxelSpawnY = 6.5f;

    /// <summary>From the middle to each side.</summary>
    const float pxelSpawnXRange = 6;

    public Node pxelStartPanel, pxelGamePanel;
    public Button pxelStartButton;
    public Label pxelScoreText;
    public pxelPlayerController pxelPlayer;
    public Template coin, star;

    /// <summary>Seconds from one look whether another one may fall to the next.</summary>
    public float pxelMinSpawnInterval = 0.6f, pxelMaxSpawnInterval = 1.4f;

    /// <summary>How many may be in the air: at first, and at last.</summary>
    public int pxelInitialMaxConcurrent = 1, pxelTargetMaxConcurrent = 5;

    /// <summary>Seconds after which one more may be there.</summary>
    public float pxelConcurrentIncreaseInterval = 8;

    public float pxelStarProbability = 0.35f;

    double begin;

    public int Score { get; private set; }

    int MaxConcurrent => Math.Min(pxelTargetMaxConcurrent, pxelInitialMaxConcurrent + (int)((Time.Now - begin) / pxelConcurrentIncreaseInterval));

    protected override void OnStart()
    {
        pxelStartButton.OnClick(pxelStartGame);
        pxelPlayer.Caught.Add(pxelHandleCollect);
        pxelPlayer.Node.Hide();
        UpdateScoreLabel();
    }

    void pxelStartGame()
    {
        begin = Time.Now;
        pxelPlayer.Node.Show();
        pxelGamePanel.Open();
        Run(pxelSpawnLoop());
    }

    IEnumerator<Wait> pxelSpawnLoop()
    {
        while (true)
        {
            if (Node.Children.Count < MaxConcurrent) SpawnOneItem();
            yield return Wait.Seconds(Random.Range(pxelMinSpawnInterval, pxelMaxSpawnInterval));
        }
    }

    void SpawnOneItem()
    {
        var template = Random.Chance(pxelStarProbability) ? star : coin;
        var item = template.Make(Node, new(Random.Range(-pxelSpawnXRange, pxelSpawnXRange), pxelSpawnY, 0));
        item.Get<pxelFallingItem>()!.fallStyle = (pxelFallStyle)Random.Range(0, 3);
    }

    void pxelHandleCollect(pxelFallingItem item)
    {
        Score += item.ScoreValue;
        UpdateScoreLabel();
        pxelScoreText.Pop();
        item.Say($"+{item.ScoreValue}");
        Burst.At(World.SceneRoot, item.Node.Position, BurstLook.Stars, width: 5).Order = 3;
        Sound.Play(item.ItemType == pxelItemType.Coin ? Sounds.Coin : Sounds.Gift);
        item.Node.Destroy();
        pxelPlayer.Rejoice();
    }

    void UpdateScoreLabel() => pxelScoreText.Text = $"分数：{Score:000}";
}
