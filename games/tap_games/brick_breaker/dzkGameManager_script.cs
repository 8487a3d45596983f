namespace Whale.TapGames.BrickBreaker;

/// <summary>Leads through the game: its panels, its rounds, and what the back key does.</summary>
public sealed class dzkGameManager_script : Component
{
    const float BACK_BUTTON_DELAY = 0.5f;

    static readonly Color Faint = Color.White.WithAlpha(0.3f);

    public Node? startPanel, gamePanel, gameOverPanel;
    public Button? startButton, restartButton, exitButton;
    public Label? resultText;

    /// <summary>Shows which pictures were cleared in this round, and faintly the one that is next.</summary>
    public Node? gallery;

    public dzkBrickManager_script? brickManager;
    public Template? ballPrefab;
    public Node? paddle;
    public Vector3 ballStartPosition = new(0, -3.5f, 0);
    public Vector3 paddleStartPosition = new(0, -4, 0);

    Node? currentBall;
    double lastBackButtonTime = double.NegativeInfinity;
    Picture? next;
    int bricks;

    public GameState gameState { get; private set; }

    protected override void OnStart()
    {
        CheckRequiredComponents();
        startButton.OnClick(StartGame);
        restartButton.OnClick(RestartGame);
        exitButton.OnClick(ExitApplication);
        Enter(GameState.Start);
    }

    /// <summary>Looks for what the scene did not set, and tells what is missing.</summary>
    void CheckRequiredComponents()
    {
        if (!brickManager) brickManager = World.Find<dzkBrickManager_script>();
        if (!paddle) paddle = World.FindTagged("Player");
        Require(startPanel, "开始面板未设置");
        Require(gamePanel, "游戏面板未设置");
        Require(gameOverPanel, "游戏结束面板未设置");
        Require(startButton, "开始按钮未设置");
        Require(restartButton, "重新开始按钮未设置");
        Require(brickManager, "砖块管理器未找到");
        Require(paddle, "挡板未找到");
        if (ballPrefab == null) Log.Error("球模板未设置");
    }

    void Require(Entity? thing, string fault)
    {
        if (!thing) Log.Error(fault);
    }

    void Enter(GameState state)
    {
        gameState = state;
        if (startPanel) startPanel.IsActive = state == GameState.Start;
        if (gamePanel) gamePanel.IsActive = state != GameState.Start;
        if (gameOverPanel) gameOverPanel.IsActive = state == GameState.GameOver;
    }

    // ---- A round ----

    public void StartGame() => BeginRound("缺少必要组件，无法开始游戏");
    public void RestartGame() => BeginRound("缺少必要组件，无法重新开始游戏");

    void BeginRound(string fault)
    {
        if (ballPrefab == null || !paddle)
        {
            Log.Error(fault);
            CheckRequiredComponents();
            return;
        }
        bricks = 0;
        if (gallery)
            foreach (var picture in gallery.Children) picture.Destroy();
        Enter(GameState.Playing);
        BeginPicture();
    }

    /// <summary>Another picture, the paddle in the middle, and a new ball on it.</summary>
    void BeginPicture()
    {
        if (brickManager) brickManager.GenerateRandomLayout();
        Announce(brickManager && brickManager.Picture is { } picture ? Art.Icon(picture.Icon) : null);
        if (currentBall) currentBall.Destroy();
        if (ballPrefab == null || !paddle) return;
        paddle.Position = paddleStartPosition;
        currentBall = ballPrefab.Make(paddle, ballStartPosition - paddleStartPosition);
        currentBall.Tag = "Pin";
    }

    void Announce(Art? picture)
    {
        if (!gallery || picture == null) return;
        next = gallery.Put(Picture(picture, 130));
        next.Tint = Faint;
    }

    /// <summary>The ball broke a brick: was it the last one?</summary>
    public void CheckWinCondition()
    {
        bricks++;
        if (!brickManager || !brickManager.AllBricksDestroyed) return;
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

    public void GameOver()
    {
        resultText.SetText($"你打掉了 {bricks} 块砖！");
        Enter(GameState.GameOver);
    }

    void BackToStart()
    {
        Enter(GameState.Start);
        if (currentBall) currentBall.Destroy();
        if (brickManager) brickManager.ClearAllBricks();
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
