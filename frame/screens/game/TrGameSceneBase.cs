namespace Whale.Frame;

/// <summary>For a scene outside the catalogue, which gets no shell: the time played in it, and a way back to the main screen.</summary>
public class TrGameSceneBase : Component
{
    float gameTime;

    public Button returnButton;
    public Label timerText;

    protected override void OnStart() => returnButton.OnClick(OnReturnClick);

    protected override void OnUpdate()
    {
        gameTime += Time.Delta;
        timerText.SetText("训练时间：" + gameTime.ToClock());
    }

    protected override bool OnBack()
    {
        OnReturnClick();
        return true;
    }

    protected virtual void OnReturnClick() => World.Leave();
}
