namespace Whale.Dichoptic.FallingFruit;

/// <summary>Says what each button does.</summary>
public sealed class DuUIController : Component
{
    public Button startGameButton, exitGameButton;

    /// <summary>One for each kind of fruit.</summary>
    public Button[] fruitButtons = [];

    public DuCenterArea centerArea;

    protected override void OnStart()
    {
        var game = World.Find<DuGameManager>()!;
        startGameButton.OnClick(game.StartGame);
        exitGameButton.OnClick(game.ExitGame);
        for (var i = 0; i < fruitButtons.Length; i++) RegisterFruitButton(fruitButtons[i], i);
    }

    /// <summary>Answers on the press, since a fruit may be about to fall in.</summary>
    void RegisterFruitButton(Button button, int fruitIndex) => button.Pressed.Add(() =>
    {
        centerArea.SetFruit(fruitIndex);
        button.ChooseInsteadOf(fruitButtons);
    });
}
