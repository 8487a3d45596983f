namespace Whale.Vision.Following;

/// <summary>The panels of an exercise, one for each phase. They also show the remaining seconds.</summary>
public abstract class PhasePanels : Component
{
    public Node startPanel, gamePanel, restPanel;
    public Button startButton;
    public Label gameTimerText, restTimerText;

    public void ShowPanel(GameState state)
    {
        var panel = state switch
        {
            GameState.Playing => gamePanel,
            GameState.Rest => restPanel,
            _ => startPanel,
        };
        panel.ShowInsteadOf(startPanel, gamePanel, restPanel);
    }

    public abstract void UpdateGameTimer(int seconds);
    public abstract void UpdateRestTimer(int seconds);
}
