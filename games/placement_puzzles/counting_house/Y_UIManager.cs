namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>The UI of a level: the countdown, and the answers to choose from.</summary>
public sealed class Y_UIManager : Component
{
    static readonly Color[] ButtonColors = [Theme.Blue, Theme.Green, Theme.Amber, Theme.Purple];

    public Ring countdown;
    public Label countdownText, levelText;

    /// <summary>The card with the question, and the row of answers on it.</summary>
    public Node question, answerOptionsContainer;

    /// <summary>
    /// Shows the remaining seconds inside a ring. The ring shrinks during the next second, so that it looks like a timer.
    /// </summary>
    public void ShowCountdown(int secondsLeft, int totalSeconds)
    {
        countdown.Node.Show();
        countdownText.Text = $"{secondsLeft}";
        countdown.EndFraction = 1;
        var elapsedFraction = 1 - (float)secondsLeft / totalSeconds;
        var secondsLeftAfterNext = secondsLeft - 1f;
        var nextElapsedFraction = 1 - secondsLeftAfterNext / totalSeconds;
        // The start of the ring moves towards its end, so that the remaining time stays visible.
        countdown.Animate(elapsedFraction, nextElapsedFraction, seconds: 1, fraction => countdown.StartFraction = fraction)
            .Ease(Ease.Linear);
    }

    /// <param name="choose">Called with the button that the child taps, and its number.</param>
    public void ShowAnswerOptions(List<int> options, Action<Button, int> choose)
    {
        question.Show();
        foreach (var button in answerOptionsContainer.Children) button.Destroy();
        for (var i = 0; i < options.Count; i++)
        {
            var option = options[i];
            var button = Button($"{option}", ButtonColors[i]);
            button.OnClick(() => choose(button, option));
            answerOptionsContainer.AddElement(button);
            button.Node.GetInChildren<Label>()!.FontSize = Theme.NumberSize;
        }
    }
}
