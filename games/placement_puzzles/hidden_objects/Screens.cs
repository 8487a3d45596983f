namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>What stands above the heap, and what is said after a round.</summary>
public sealed class Screens : Component
{
    public Node topBar, scoreBar, gameOverScreen;
    public Picture[] icons = [];
    public Label findObjectText, victoryText, roundScore, totalScore, finalScore;
    public Clock clock;

    /// <summary>One picture and words, or a picture for each.</summary>
    public void ShowWanted(Kind kind, int count, bool hasIcons)
    {
        for (var i = 0; i < icons.Length; i++)
        {
            icons[i].Art = kind.Art;
            icons[i].Node.IsActive = i < (hasIcons ? count : 1);
        }
        findObjectText.Node.IsActive = !hasIcons;
        findObjectText.Text = count > 1 ? $"找出 {count} 个 {kind.Name}" : $"找出 {kind.Name}";
        topBar.Pop(1.15f);
    }

    public void ShowFound(int left, bool hasIcons)
    {
        if (hasIcons && left > 0) icons[left].Node.Hide();
        else topBar.Pop(1.1f);
    }

    public void ShowScore(string message, int score, int total)
    {
        victoryText.Text = message;
        roundScore.Text = $"+{score}";
        totalScore.Text = $"{total}";
        scoreBar.Show();
        scoreBar.Zoom = 0;
        scoreBar.ScaleTo(1, 0.35f).Ease(Ease.OutBack);
    }
}
