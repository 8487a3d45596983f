namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>The UI around the room, with buttons that move the character and turn the room.</summary>
public sealed class zltxGameUI : Component
{
    /// <summary>
    /// Seconds between two steps while an arrow button is held. The pause is long enough for a slow tap to move the character by a single
    /// step.
    /// </summary>
    const float StepPause = 0.5f;

    /// <summary>Explanations for the first levels.</summary>
    static readonly string[] Tutorials = ["使用 <b>方向键</b> 移动玩家", "使用 <b>WASD</b> 改变重力方向", "小心避开 <b>尖刺</b>！"];

    public zltxGameManager manager;
    public Label levelText, tutorialText;
    public Picture compass;
    public Button moveLeftButton, moveRightButton, gravityUpButton, gravityLeftButton, gravityRightButton;

    /// <summary>A held arrow button doesn't move the character before this time.</summary>
    double nextStepTime;

    protected override void OnStart()
    {
        foreach (var move in Enum.GetValues<Move>()) ButtonFor(move).OnPress(() => Do(move));
    }

    protected override void OnUpdate()
    {
        if (Time.Now < nextStepTime) return;
        var direction = Steering.ByButtons(moveLeftButton, moveRightButton);
        if (direction < 0) Do(Move.WalkLeft);
        else if (direction > 0) Do(Move.WalkRight);
    }

    void Do(Move move)
    {
        nextStepTime = Time.Now + StepPause;
        manager.Do(move);
    }

    public Button ButtonFor(Move move) => move switch
    {
        Move.WalkLeft => moveLeftButton,
        Move.WalkRight => moveRightButton,
        Move.TurnLeft => gravityLeftButton,
        Move.TurnRight => gravityRightButton,
        _ => gravityUpButton,
    };

    public void ShowLevel(int number)
    {
        levelText.Text = $"关卡 {number}";
        var hasTutorial = number <= Tutorials.Length;
        tutorialText.Node.IsActive = hasTutorial;
        if (hasTutorial) tutorialText.Text = Tutorials[number - 1];
    }

    /// <summary>Turns the compass with the room, so that its needle keeps pointing to the same side of the room.</summary>
    public void RotateCompass(Cell gravity)
    {
        // The room only seems to turn, because the camera turns in the opposite direction.
        var roomAngle = -zltxCameraController.AngleFor(gravity);
        compass.TurnTo(roomAngle, 0.5f);
    }
}
