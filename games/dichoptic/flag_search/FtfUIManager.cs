namespace Whale.Dichoptic.FlagSearch;

/// <summary>The pages of the game, and what stands beside the flags.</summary>
public sealed class FtfUIManager : Component
{
    public Node startPanel, gamePanel, victoryImage, defeatImage;
    public Button startButton;
    public Clock clock;
    public Label remainingFlagsText;
    public FlagPicture targetFlagImage;

    protected override void OnStart() => startButton.OnClick(() => FtfGameManager.Instance?.StartGame());

    public void ShowStartPanel() => startPanel.Open();

    public void ShowGamePanel()
    {
        victoryImage.Hide();
        defeatImage.Hide();
        gamePanel.Open(back: () => FtfGameManager.Instance?.StopGame());
    }

    public void SetTargetFlagImage(Art flag)
    {
        targetFlagImage.Flag = flag;
        targetFlagImage.Pop();
    }

    public void UpdateRemainingFlags(int count) => remainingFlagsText.Text = $"剩余数量: {count}";

    public void ShowVictory()
    {
        Celebrate();
        Show(victoryImage);
    }

    public void ShowDefeat() => Show(defeatImage);

    static void Show(Node result)
    {
        result.Show();
        result.Zoom = 0;
        result.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
    }
}
