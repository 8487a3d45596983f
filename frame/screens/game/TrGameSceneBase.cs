namespace Whale.Frame;

/// <summary>
/// A component, not a scene: the clock and the back button for scenes outside the catalogue, which get no <see cref="GameShell"/>.
/// </summary>
public class TrGameSceneBase : Component
{
    float gameTime;

    public Button returnButton;
    public Label timerText;

    protected override void OnStart() => returnButton.OnClick(OnReturnClick);

    protected override void OnUpdate()
    {
        gameTime += Time.Delta;
        timerText.Text = "训练时间：" + gameTime.ToClock();
    }

    protected override bool OnBack()
    {
        OnReturnClick();
        return true;
    }

    protected virtual void OnReturnClick() => World.LeaveGame();
}
