namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>The pages of the game and its buttons.</summary>
public sealed class zltxGameUI : Component
{
    static readonly string[] Tutorials = ["使用 <b>方向键</b> 移动玩家", "使用 <b>WASD</b> 改变重力方向", "小心避开 <b>尖刺</b>！"];

    public zltxGameManager manager;
    public Node startPanel, levelPanel, gamePanel, winPanel;
    public Levels levels;
    public Label levelText, tutorialText;
    public Picture compass;
    public Button startButton, nextLevelButton, restartButton, restartLevelButton;
    public Button moveLeftButton, moveRightButton, gravityUpButton, gravityLeftButton, gravityRightButton;

    protected override void OnStart()
    {
        startButton.OnClick(ShowLevelPanel);
        nextLevelButton.OnClick(() => StartLevel(manager.levelId + 1));
        restartButton.OnClick(() => StartLevel(manager.levelId));
        restartLevelButton.OnClick(() => StartLevel(manager.levelId));
        foreach (var (button, move) in (ReadOnlySpan<(Button, Move)>)
        [
            (moveLeftButton, Move.WalkLeft), (moveRightButton, Move.WalkRight),
            (gravityUpButton, Move.TurnUp), (gravityLeftButton, Move.TurnLeft), (gravityRightButton, Move.TurnRight),
        ])
            button.OnPress(() => manager.Do(move));
    }

    /// <param name="id">Counted from 0.</param>
    public void StartLevel(int id)
    {
        gamePanel.Open(ShowLevelPanel);
        levelText.Text = $"关卡 {id + 1}";
        tutorialText.Node.IsActive = id < Tutorials.Length;
        if (id < Tutorials.Length) tutorialText.Text = Tutorials[id];
        manager.LoadLevel(id);
    }

    void ShowStartPanel() => startPanel.Open();

    public void ShowLevelPanel()
    {
        manager.ClearCurrentLevel();
        levelPanel.Open(ShowStartPanel);
    }

    public void Keep(int id, int stars) => levels.Win(id + 1, stars);

    public void ShowWinPanel()
    {
        nextLevelButton.Node.IsActive = manager.levelId + 1 < LevelShelf.CountOf(World);
        winPanel.Open(ShowLevelPanel);
    }

    public void RotateCompass(Cell pull) => compass.TurnTo(-MathF.Atan2(pull.Y, pull.X) * Angles.Degrees - 90, zltxCameraController.TurnSeconds);
}
