namespace Whale.Dichoptic.CountFruit;

/// <summary>One of the numbers to choose from.</summary>
public sealed class ShuAnswerButton : Component
{
    public Button button;
    public Label buttonText;

    public int Number { get; private set; }

    public void Show(int number)
    {
        Number = number;
        buttonText.Text = $"{number}";
    }
}
