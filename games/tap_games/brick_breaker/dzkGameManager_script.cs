namespace Whale.TapGames.BrickBreaker;

/// <summary>Leads through the game: its panels, its rounds, and what the back key does.</summary>
public sealed class dzkGameManager_script : Component
{
    const float BACK_BUTTON_DELAY = 0.5f;

    /// <summary>Seconds in which one sees that the ball is gone, and what is left of the picture.</summary>
    const float Farewell = 0.8f;

    /// <summary>Pictures that there is room for.</summary>
    const int MostInGallery = 12;

    static readonly Color Faint = Color.White.WithAlpha(0.3f);

    public Node startPanel, gamePanel, gameOverPanel;
    public Button startButton, restartButton, exitButton;
    public Label resultText;

    /// <summary>Shows which pictures were cleared since the start, and faintly the one that is next.</summary>
    public Node gallery;

    public dzkBrickManager_script brickManager;
    public Template ballPrefab;
    public dzkPaddle_script paddle;
    public Vector3 ballStartPosition = new(0, -3.5f, 0);
    public Vector3 paddleStartPosition = new(0, -4, 0);

    double lastBackButtonTime = double.NegativeInfinity;
    Node? currentBall;
    Picture? next;
    int bricks;

    public GameState gameState { get; private set; }

    protected override void OnStart()
    {
        startButton.OnClick(StartGame);
        restartButton.OnClick(RestartGame);
        exitButton.OnClick(ExitApplication);
        Enter(GameState.Start);
    }

    void Enter(GameState state)
    {
        gameState = state;
        startPanel.IsActive = state == GameState.Start;
        gamePanel.IsActive = state != GameState.Start;
        gameOverPanel.IsActive = state == GameState.GameOver;
    }

    // ---- A round ----

    public void StartGame()
    {
        foreach (var picture in gallery.Children) picture.Destroy();
        Enter(GameState.Playing);
        BeginPicture();
    }

    /// <summary>Another ball for the same picture: what was hit stays hit.</summary>
    public void RestartGame()
    {
        Enter(GameState.Playing);
        ResetGame();
    }

    void BeginPicture()
    {
        bricks = 0;
        brickManager.GenerateRandomLayout();
        if (gallery.Children.Count == MostInGallery) gallery.Children[0].Destroy();
        next = gallery.Put(Picture(Art.Icon(brickManager.Picture!.Icon), 100));
        next.Tint = Faint;
        ResetGame();
    }

    /// <summary>The paddle in the middle, and a new ball on it.</summary>
    void ResetGame()
    {
        if (currentBall) currentBall.Destroy();
        paddle.Node.Position = paddleStartPosition;
        currentBall = ballPrefab.Make(paddle.look, ballStartPosition - paddleStartPosition);
        currentBall.Tag = "Pin";
    }

    /// <summary>The ball broke a brick: was it the last one?</summary>
    public void CheckWinCondition()
    {
        bricks++;
        if (!brickManager.AllBricksDestroyed) return;
        if (next)
        {
            next.Tint = Color.White;
            next.Pop(1.5f);
            next.Burst();
        }
        Sound.Play(Sounds.Win);
        Celebrate();
        BeginPicture();
    }

    public void LoseBall() => After(Farewell, GameOver);

    public void GameOver()
    {
        Cancel(GameOver);
        resultText.Text = $"你打掉了 {bricks} 块砖，还剩 {brickManager.BricksLeft} 块！";
        Enter(GameState.GameOver);
    }

    void BackToStart()
    {
        Enter(GameState.Start);
        if (currentBall) currentBall.Destroy();
        brickManager.ClearAllBricks();
    }

    // ---- The ways out ----

    /// <summary>Where there is no back key, the system alone closes an app.</summary>
    void ExitApplication()
    {
        if (World.HasBackKey) World.Leave();
    }

    protected override bool OnBack()
    {
        if (Time.Now - lastBackButtonTime < BACK_BUTTON_DELAY) return true;
        lastBackButtonTime = Time.Now;
        switch (gameState)
        {
            case GameState.Start: ExitApplication(); break;
            case GameState.Playing: GameOver(); break;
            case GameState.GameOver: BackToStart(); break;
        }
        return true;
    }
}
