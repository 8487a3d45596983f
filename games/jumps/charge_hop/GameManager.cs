namespace Whale.Jumps.ChargeHop;

/// <summary>Counts the blocks that the rabbit has reached. When it has fallen, it begins anew.</summary>
public sealed class GameManager : Component
{
    const int PLATFORM_ADD_SCORE = 100;

    /// <summary>Seconds from the fall to the next try, and for the camera from block to block.</summary>
    const float Farewell = 1.6f, Glide = 0.7f;

    public PlatformManager platforms;
    public Player player;
    public Node cameraGroup, startPanel, gamePanel;
    public Button startButton;
    public Label scoreText;

    public int score { get; private set; }

    protected override void OnStart()
    {
        startButton.OnClick(StartGame);
        player.Landed = OnPlatformEnter;
        player.Fallen = () => After(Farewell, ResetGame);
        ExitGame();
    }

    void StartGame()
    {
        gamePanel.Open(back: ExitGame);
        ResetGame();
    }

    void ResetGame()
    {
        SetScore(0);
        cameraGroup.StopTweens();
        cameraGroup.Position = default;
        platforms.Begin();
        player.Begin();
    }

    void OnPlatformEnter(Platform platform)
    {
        cameraGroup.MoveTo3D(platform.Place, Glide).Ease(Ease.InOut);
        SetScore(score + PLATFORM_ADD_SCORE);
        scoreText.Pop();
        player.Say($"+{PLATFORM_ADD_SCORE}");
        Sound.Play(Sounds.Coin);
        platforms.SpawnNext();
    }

    void SetScore(int value) => scoreText.Text = $"{score = value}";

    void ExitGame()
    {
        CancelAll();
        ResetGame();
        player.Rest();
        startPanel.Open();
    }
}
