namespace Whale.Vision.FlipperLens;

/// <summary>Shows one of the three panels.</summary>
public sealed class FzeGameManager : Single<FzeGameManager>
{
    public Node? instructionPanel, gamePanel, statisticsPanel;

    protected override void OnStart() => ShowInstructionPanel();

    public void ShowInstructionPanel() => Show(instructionPanel, "玩法说明面板");
    public void ShowGamePanel() => Show(gamePanel, "游戏面板");

    /// <param name="gameDuration">Seconds.</param>
    public void ShowStatisticsPanel(int correctCount, int wrongCount, float gameDuration)
    {
        Show(statisticsPanel, "统计面板");
        World.Find<FzeStatisticsPanel>()?.SetGameData(correctCount, wrongCount, gameDuration);
    }

    void Show(Node? panel, string name)
    {
        if (panel) panel.ShowInsteadOf(instructionPanel, gamePanel, statisticsPanel);
        else Log.Error($"[FzeGameManager] {name}未设置，请在场景中设置");
    }
}
