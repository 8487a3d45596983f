namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>The UI of a level: the countdown, and the answers to choose from.</summary>
public sealed class Y_UIManager : Component
{
    static readonly Color[] ButtonColors = [Theme.Blue, Theme.Green, Theme.Amber, Theme.Purple];

    public Ring countdown;
    public Label countdownText, levelText;

    /// <summary>The card with the question, and the row of answers on it.</summary>
    public Node question, answerOptionsContainer;

    /// <summary>Shows the remaining seconds inside a ring, so that the number looks like a timer.</summary>
    public void ShowCountdown(int seconds, int of)
    {
        countdown.Node.Show();
        countdownText.Text = $"{seconds}";
        countdown.EndFraction = 1;
        countdown.Animate(1 - (float)seconds / of, 1 - (seconds - 1f) / of, 1, from => countdown.StartFraction = from).Ease(Ease.Linear);
    }

    public void ShowAnswerOptions(List<int> options, Action<int> choose)
    {
        question.Show();
        foreach (var button in answerOptionsContainer.Children) button.Destroy();
        foreach (var option in options)
        {
            var button = answerOptionsContainer.AddElement(Button($"{option}", ButtonColors[answerOptionsContainer.Children.Count()], () => choose(option)));
            button.Node.GetInChildren<Label>()!.FontSize = Theme.NumberSize;
        }
    }
}
