namespace Whale.Dichoptic.TargetFish;

/// <summary>What the child reads and presses beside the tank.</summary>
public sealed class zchyUIManager : Component
{
    public Node startPanel, gamePanel, successPanel, failPanel;
    public Label levelText, remainingFishText;
    public Clock clock;
    public Picture targetFishImage;
    public Button startButton, nextLevelButton, restartButton, returnButton1, returnButton2;

    protected override void OnStart()
    {
        startButton.OnClick(() => zchyGameManager.Instance?.StartGame());
        nextLevelButton.OnClick(() => zchyGameManager.Instance?.NextLevel());
        restartButton.OnClick(() => zchyGameManager.Instance?.RestartLevel());
        returnButton1.OnClick(World.Leave);
        returnButton2.OnClick(World.Leave);
    }

    public void ShowGamePanel() => gamePanel.Open();
    public void ShowFailPanel() => failPanel.Open();

    public void ShowSuccessPanel()
    {
        successPanel.Open();
        Celebrate();
    }

    public void UpdateLevelText(int level) => levelText.Text = $"第 {level} 关";
    public void UpdateTargetFishImage(Art fish) => targetFishImage.Art = fish;

    public void UpdateRemainingFishText(int count)
    {
        remainingFishText.Text = $"剩余目标：{count} 条";
        targetFishImage.Pop(1.1f);
    }
}
