namespace Whale.Runners.ColourBall;

/// <summary>Leads through the game: what state it is in, how fast the ball is, and how far it came.</summary>
public sealed class JsGameManager : Single<JsGameManager>
{
    public JsPlayerController? playerController;
    public JsUIManager? uiManager;
    public JsTrackGenerator? trackGenerator;

    /// <summary>For a scene without a ball.</summary>
    public Template? playerBall { get; set; }

    public float initialSpeed = 10;
    public float maxSpeed = 30;
    public float speedIncreaseRate = 0.1f;
    public Color greenColor = new(0, 1, 0);
    public Color blueColor = new(0, 0, 1);
    public Color purpleColor = new(0.5f, 0, 0.5f);
    public bool enableBackKeyHandling = true;
    public float backKeyDoubleClickTime = 2;

    int ballGroupCounter;
    double lastBackKeyTime = double.NegativeInfinity;

    public GameState CurrentState { get; private set; }
    public float currentSpeed { get; private set; }
    public float distance { get; private set; }

    /// <summary>How many rows were hit in this run, and one more. Each one sounds a step higher.</summary>
    public int scoreMultiplier
    {
        get;
        private set
        {
            field = value;
            if (JsAudioManager.Instance is { } audio) audio.ballCollisionClip = Sounds.Combo((value - 1) % 10 + 1);
        }
    }

    /// <summary>The colours of the game, whether a manager runs or not.</summary>
    public static Color[] Colors => Instance is { } game
        ? [game.greenColor, game.blueColor, game.purpleColor]
        : [new(0, 1, 0), new(0, 0, 1), new(0.5f, 0, 0.5f)];

    /// <summary>Numbers the rows of target balls of a run.</summary>
    public int GetNextBallGroupId() => ++ballGroupCounter;

    protected override void OnStart() => ResetGame();

    /// <summary>Back to the main menu.</summary>
    public void ResetGame()
    {
        CurrentState = GameState.MainMenu;
        ResetRun();
        if (uiManager) uiManager.ShowMainMenuPanel();
        if (playerController) playerController.ResetPlayer();
        if (trackGenerator) trackGenerator.ResetTrack();
    }

    public void StartGame()
    {
        if (!FindBall())
        {
            Log.Error("无法启动游戏：玩家控制器无效");
            return;
        }
        Go();
        if (trackGenerator) trackGenerator.StartGeneration();
    }

    public void RestartGame()
    {
        foreach (var effect in World.FindAll<Shards>()) effect.Node.Destroy();
        var ball = FindBall();
        if (!ball)
        {
            Log.Error("无法重新开始游戏：玩家控制器无效");
            return;
        }
        ResetRun();
        ball.ResetPlayer();
        Go();
        if (World.Find<JsSimpleCameraFollow>() is { } follower)
        {
            follower.SetTarget(ball.Node);
            follower.ResetCameraPosition();
        }
        if (!trackGenerator) return;
        trackGenerator.ResetTrack();
        trackGenerator.StartGeneration();
    }

    public void PauseGame()
    {
        if (CurrentState != GameState.Playing) return;
        CurrentState = GameState.Paused;
        if (playerController) playerController.StopMoving();
        if (trackGenerator) trackGenerator.StopGeneration();
        if (uiManager) uiManager.ShowPausePanel();
        Log.Info("游戏已暂停");
    }

    public void ResumeGame()
    {
        if (CurrentState != GameState.Paused) return;
        Go();
        if (trackGenerator) trackGenerator.StartGeneration();
        Log.Info("游戏已恢复");
    }

    public void GameOver()
    {
        CurrentState = GameState.GameOver;
        if (playerController) playerController.StopMoving();
        if (JsAudioManager.Instance is { } audio) audio.PlayGameOverSound();
        if (uiManager) uiManager.ShowGameOverPanel(distance);
    }

    public void IncreaseScoreMultiplier()
    {
        scoreMultiplier++;
        if (uiManager) uiManager.ShowComboText(scoreMultiplier);
    }

    protected override void OnUpdate()
    {
        if (CurrentState != GameState.Playing) return;
        distance += currentSpeed * Time.Delta;
        if (!uiManager) uiManager = World.Find<JsUIManager>();
        if (uiManager) uiManager.UpdateDistanceText(distance);
        else Log.Warning("UI管理器引用丢失，尝试重新获取失败");
        if (currentSpeed < maxSpeed) currentSpeed = MathF.Min(currentSpeed + speedIncreaseRate * Time.Delta, maxSpeed);
        if (playerController) playerController.UpdateSpeed(currentSpeed);
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused) PauseGame();
    }

    protected override void OnPause(bool paused)
    {
        if (paused) PauseGame();
    }

    protected override bool OnBack()
    {
        if (!enableBackKeyHandling) return false;
        switch (CurrentState)
        {
            case GameState.MainMenu when Time.Now - lastBackKeyTime < backKeyDoubleClickTime:
                World.Leave();
                break;
            case GameState.MainMenu:
                lastBackKeyTime = Time.Now;
                if (uiManager) uiManager.ShowExitHint();
                break;
            case GameState.Playing: PauseGame(); break;
            case GameState.Paused: ResumeGame(); break;
            case GameState.GameOver: ResetGame(); break;
        }
        return true;
    }

    void ResetRun() => (scoreMultiplier, distance, currentSpeed, ballGroupCounter) = (1, 0, initialSpeed, 0);

    void Go()
    {
        CurrentState = GameState.Playing;
        if (uiManager) uiManager.ShowGamePanel();
        if (!playerController) return;
        playerController.UpdateSpeed(currentSpeed);
        playerController.StartMoving();
    }

    /// <summary>Looks for what the scene did not set, and returns the ball, the one thing that the game can't do without.</summary>
    JsPlayerController? FindBall()
    {
        Find(ref uiManager, "UI管理器引用已恢复", "无法找到UI管理器，部分UI功能可能无法正常工作");
        Find(ref trackGenerator, "跑道生成器引用已恢复", "无法找到跑道生成器，跑道可能无法正常生成");
        if (!playerController)
            playerController = World.FindAll<JsPlayerController>(hidden: true).FirstOrDefault(ball => ball.Node.Tag == "Player");
        if (!playerController) playerController = MakeBall();
        if (playerController) playerController.Node.Show();
        return playerController;
    }

    void Find<T>(ref T? reference, string found, string missing) where T : Component
    {
        if (reference) return;
        reference = World.Find<T>();
        if (reference) Log.Info(found);
        else Log.Warning(missing);
    }

    JsPlayerController? MakeBall()
    {
        if (playerBall == null)
        {
            Log.Error("玩家小球模板未设置");
            return null;
        }
        var node = playerBall.Make(World.SceneRoot);
        node.Name = "JsPlayerBall";
        var ball = node.Get<JsPlayerController>();
        if (ball) ball.ResetPlayer();
        else
        {
            Log.Error("玩家小球模板缺少小球控制器");
            node.Destroy();
        }
        return ball;
    }
}
