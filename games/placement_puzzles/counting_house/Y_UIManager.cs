namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>What is said during a level: the countdown, and the numbers to choose from.</summary>
public sealed class Y_UIManager : Component
{
    static readonly Color[] ButtonColors = [Theme.Blue, Theme.Green, Theme.Amber, Theme.Purple];

    public Label countdownText, levelText;

    /// <summary>The question, and the row in which the answers stand.</summary>
    public Node question, answerOptionsContainer;

    public void UpdateCountdown(int seconds)
    {
        countdownText.Text = $"{seconds}";
        countdownText.Pop();
    }

    public void HideCountdown() => countdownText.Text = "";

    public void ShowAnswerOptions(List<int> options, Action<int> choose)
    {
        question.Show();
        foreach (var button in answerOptionsContainer.Children) button.Destroy();
        foreach (var option in options)
        {
            var button = answerOptionsContainer.Put(Button($"{option}", ButtonColors[answerOptionsContainer.Children.Count()], () => choose(option)));
            button.Node.GetBelow<Label>()!.FontSize = Theme.NumberSize;
        }
    }
}
