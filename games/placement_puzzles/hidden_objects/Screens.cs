namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>The UI of the game: the object to find, shown above the pile, and the score after a round.</summary>
public sealed class Screens : Component
{
    public Node topBar, scoreBar, gameOverScreen;
    public Picture[] icons = [];
    public Label findObjectText, victoryText, roundScore, totalScore, finalScore;
    public RoundTimer clock;

    /// <param name="isSilent">Whether to show only the object's picture, without its name.</param>
    public void ShowWanted(ObjectKind kind, int count, bool isSilent)
    {
        for (var i = 0; i < icons.Length; i++)
        {
            (icons[i].Art, icons[i].Tint) = (kind.Art, Theme.White);
            icons[i].Node.IsActive = i < count;
        }
        findObjectText.Node.IsActive = !isSilent;
        findObjectText.Text = count > 1 ? $"找出 {count} 个 {kind.Name}" : $"找出 {kind.Name}";
        topBar.PunchScale(1.15f);
    }

    public void TickOff(int left)
    {
        (icons[left].Art, icons[left].Tint) = (Icons.Check, Theme.Green);
        icons[left].PunchScale(1.4f);
    }

    public void ShowScore(string message, int score, long total)
    {
        victoryText.Text = message;
        roundScore.Text = $"+{score}";
        totalScore.Text = $"{total}";
        scoreBar.Show();
        scoreBar.UniformScale = 0;
        scoreBar.ScaleTo(1, 0.35f).Ease(Ease.OutBack);
    }
}
