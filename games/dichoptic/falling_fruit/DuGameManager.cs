namespace Whale.Dichoptic.FallingFruit;

/// <summary>Leads from the choice of the eye to the game, and shows all fruit to that eye alone.</summary>
public sealed class DuGameManager : Game
{
    public Node startPanel;
    public DuFruitSpawner spawner;
    public DuCenterArea centerArea;

    /// <summary>One for each kind of fruit.</summary>
    public Button[] fruitButtons = [];

    /// <summary>Holds the fruit.</summary>
    public Node fruitLayer;

    public StripedField field;

    /// <summary>Hangs there until its button is pressed, and no other one is taken before that.</summary>
    DuFruitController? first;

    protected override void OnCreate()
    {
        for (var i = 0; i < fruitButtons.Length; i++) RegisterFruitButton(fruitButtons[i], i);
        spawner.Tapped.Add(() => Array.ForEach(fruitButtons, button => button.Pop()));
        spawner.Fallen.Add(() => default(Button).ChooseInsteadOf(fruitButtons)); // It would look as if it were still to be pressed.
    }

    /// <summary>Answers on the press, since a fruit may be about to fall in.</summary>
    void RegisterFruitButton(Button button, int fruitIndex) => button.OnPress(() =>
    {
        if (first && !first.IsEnabled && first.fruitIndex != fruitIndex)
        {
            button.Refuse();
            return;
        }
        centerArea.SetFruit(fruitIndex);
        button.ChooseInsteadOf(fruitButtons);
    });

    public void SelectEye(Eye eye)
    {
        fruitLayer.SeenBy(eye);
        spawner.eye = eye;
        field.TrainedEye = eye;
        startPanel.Open();
    }

    protected override void ResetRound()
    {
        spawner.StopSpawning();
        centerArea.Empty();
        default(Button).ChooseInsteadOf(fruitButtons);
    }

    protected override void Begin() => Run(TeachFirstFruit());

    protected override void OnUpdate() => Guide(first && !first.IsEnabled ? fruitButtons[first.fruitIndex].Sign() : null, after: 10);

    /// <summary>
    /// The first fruit waits until the child has found its button. The fruit on it pops, which the trained eye alone sees: the other
    /// one would see a hand, or the button.
    /// </summary>
    IEnumerator<Wait> TeachFirstFruit()
    {
        first = spawner.HangFirst();
        Every(1.2f, Hint);
        yield return Wait.While(() => centerArea.currentFruitIndex != first.fruitIndex);
        Cancel(Hint);
        first.IsEnabled = true;
        spawner.StartSpawning();

        void Hint() => fruitButtons[first.fruitIndex].Sign().Pop(1.3f);
    }
}
