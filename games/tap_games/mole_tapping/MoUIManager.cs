namespace Whale.TapGames.MoleTapping;

/// <summary>What is read and pressed.</summary>
public sealed class MoUIManager : Component
{
    public Node startPanel, gamePanel;
    public Button startButton;
    public Label scoreText;

    public void UpdateScoreText(int score)
    {
        scoreText.Text = $"{score}";
        scoreText.Pop();
    }
}
