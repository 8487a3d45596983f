namespace Whale.TapGames.FruitCatch;

/// <summary>Counts what is eaten, for as long as the child likes.</summary>
public sealed class CfGameManager : Component
{
    public CfPlayerController player;
    public CfFruitSpawner fruitSpawner;
    public Node startPanel, gamePanel;
    public Button startButton;
    public Label scoreText;

    public int score { get; private set; }

    protected override void OnStart()
    {
        startButton.OnClick(StartGame);
        player.Caught = Catch;
    }

    void StartGame()
    {
        score = 0;
        UpdateScoreText();
        gamePanel.Open(back: ReturnToStartMenu);
        (player.IsEnabled, fruitSpawner.IsEnabled) = (true, true);
    }

    void ReturnToStartMenu()
    {
        (player.IsEnabled, fruitSpawner.IsEnabled) = (false, false);
        startPanel.Open();
    }

    void UpdateScoreText() => scoreText.Text = $"分数: {score}";

    void Catch(CfFruit item)
    {
        if (item.isBomb) PlayerEatBomb();
        else PlayerEatFruit(item);
        item.Node.Destroy();
    }

    void PlayerEatFruit(CfFruit fruit)
    {
        score += fruit.scoreValue;
        UpdateScoreText();
        scoreText.Pop();
        player.UpdateSpriteState(Props.Eating);
        player.Say($"+{fruit.scoreValue}");
        Sound.Play(Sounds.Eat);
    }

    /// <summary>It only makes dirty.</summary>
    void PlayerEatBomb()
    {
        player.UpdateSpriteState(Props.Sooty);
        Burst.At(World.SceneRoot, player.Node.Position, BurstLook.Puff, Theme.Ink, 5).Order = 2;
        Sound.Play(Sounds.Explosion, 0.6f);
        ShakeScreen();
    }
}
