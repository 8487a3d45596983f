namespace Whale.Dichoptic.Wolves;

/// <summary>The pages of the game, and the sign that says how the wolves can be told.</summary>
public sealed class yqzdlUIManager : Component
{
    static readonly string[] Directions = ["垂直方向", "左斜方向", "水平方向", "右斜方向"];

    public Node startPanel, levelSelectPanel, gamePanel, victoryPanel, failPanel;
    public Button startButton, retryButtonVictory, retryButtonFail;
    public Button[] difficultyButtons = [];
    public Label hintText, remainingWolvesText;
    public Picture hintPatternImage;
    public Picture[] stars = [];
    public Clock clock;

    protected override void OnStart() => startButton.OnClick(ShowLevelSelectPanel);

    public void ShowLevelSelectPanel() => levelSelectPanel.Open(back: () => startPanel.Open());

    public void UpdateGameInfo(int remaining, Art[] patterns, int direction)
    {
        remainingWolvesText.Text = $"剩余狼：{remaining} 只";
        hintText.Text = $"提示：图案是 {Directions[direction]} 的是狼";
        hintPatternImage.Art = patterns[direction];
    }

    /// <summary>Who taps sheep gets fewer.</summary>
    public void ShowStars(int count)
    {
        for (var i = 0; i < stars.Length; i++) stars[i].Tint = i < count ? Color.White : Theme.Night.WithAlpha(0.15f);
    }
}
