namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>The UI of the game: the object to find, shown above the pile, and the score after a round.</summary>
public sealed class Screens : Component
{
    public Node topBar, scoreBar, gameOverScreen;
    public Label findObjectText, victoryText, roundScore, totalScore, finalScore;
    public RoundClock clock;

    /// <summary>Pictures of the wanted object, one for each object that the child has to find. Further ones are hidden.</summary>
    readonly List<Picture> icons = [];

    /// <param name="hidesName">Whether to show only the object's picture, without its name.</param>
    public void ShowWanted(ObjectKind kind, int count, bool hidesName)
    {
        while (icons.Count < count) icons.Add(topBar.AddElement(Picture(kind.Art, 96)));
        findObjectText.Node.BringToFront(); // makes it the last child, so that it stays to the right of the icons
        for (var i = 0; i < icons.Count; i++)
        {
            icons[i].Art = kind.Art;
            icons[i].Tint = Theme.White;
            icons[i].Node.IsActive = i < count;
        }
        findObjectText.Node.IsActive = !hidesName;
        findObjectText.Text = count > 1 ? $"找出 {count} 个 {kind.Name}" : $"找出 {kind.Name}";
        topBar.PunchScale(1.15f);
    }

    /// <summary>Replaces the last icon of the wanted object with a tick, then the one before it, and so on.</summary>
    /// <param name="remainingCount">Number of objects that the child still has to find.</param>
    public void TickOff(int remainingCount)
    {
        var icon = icons[remainingCount];
        icon.Art = Icons.Check;
        icon.Tint = Theme.Green;
        icon.PunchScale(1.4f);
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
