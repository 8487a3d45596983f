namespace Whale.Shooters.PlanetDefence;

/// <summary>What is read during a round and after it.</summary>
public sealed class bwxxUI : Component
{
    public Node menuUI, gameUI, gameOverUI;
    public Button playButton, restartButton;
    public Label timeElapsed, goDefendTime, goHighscoreTime;
    public Bar planetHealthBar;

    public void SetGameUI(Action back) => gameUI.Open(back);

    public void SetTime(float seconds) => timeElapsed.SetText(seconds.ToClock());

    public void SetPlanetHealthBarValue(int health) => planetHealthBar.Share = (float)health / bwxxPlanet.FullHealth;

    public void SetGameOverUI(float time, float best, Action back)
    {
        goDefendTime.SetText(time.ToClock());
        goHighscoreTime.SetText(time > best ? $"新纪录！上次最好 {best.ToClock()}" : $"最好成绩 {best.ToClock()}");
        gameOverUI.Open(back);
    }
}
