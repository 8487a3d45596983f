namespace Whale.Frame;

/// <summary>
/// A component, not a scene: the clock and the back button for scenes outside the catalogue, which get no <see cref="GameShell"/>.
/// </summary>
public class TrGameSceneBase : Component
{
    float gameTime;

    public Button? returnButton { get; init; }
    public Label? timerText { get; init; }

    protected override void OnStart()
    {
        if (returnButton) returnButton.OnClick(OnReturnClick);
        // Time counts only if the child has opened a game on the main screen.
        var isTrainingLost = TrTrainingManager.Instance is { CurrentTrainingType: "" };
        if (isTrainingLost) Log.Warning($"[TrGameSceneBase] 检测到可能的训练丢失，场景: {World.SceneName}");
    }

    protected override void OnUpdate()
    {
        gameTime += Time.Delta;
        if (timerText) timerText.Text = "训练时间：" + gameTime.ToClock();
    }

    protected override bool OnBack()
    {
        OnReturnClick();
        return true;
    }

    protected virtual void OnReturnClick() => World.LeaveGame();
}
