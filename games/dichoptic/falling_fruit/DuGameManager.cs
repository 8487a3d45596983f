namespace Whale.Dichoptic.FallingFruit;

/// <summary>Lets the child choose which eye sees the falling fruit, and then runs the game.</summary>
public sealed class DuGameManager : Game
{
    public Node startPanel;
    public DuFruitSpawner spawner;
    public DuCenterArea centerArea;

    /// <summary>A button for each kind of fruit.</summary>
    public Button[] fruitButtons = [];

    /// <summary>Parent of all objects that show fruit.</summary>
    public Node fruitLayer;

    public StripedField field;

    /// <summary>The first fruit. It doesn't fall until the child presses the correct button.</summary>
    DuFruitController? first;

    protected override void OnCreate()
    {
        for (var i = 0; i < fruitButtons.Length; i++) RegisterFruitButton(fruitButtons[i], i);
        spawner.Tapped.Add(() => Array.ForEach(fruitButtons, button => button.PunchScale()));
        spawner.Fallen.Add(() => default(Button).ChooseInsteadOf(fruitButtons)); // no button stays selected
    }

    /// <summary>
    /// Makes a fruit button react as soon as it is pressed, because the fruit could reach the bowl before the finger is lifted.
    /// </summary>
    void RegisterFruitButton(Button button, int fruitIndex) => button.OnPress(() =>
    {
        if (first && !first.IsEnabled && first.fruitIndex != fruitIndex)
        {
            button.MarkWrong();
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

    protected override void OnUpdate() => ShowGuideHand(first && !first.IsEnabled ? fruitButtons[first.fruitIndex].Icon() : null, idleSeconds: 10);

    /// <summary>
    /// Hangs the first fruit above the bowl until the child presses the button with its picture. As a hint, that picture bounces.
    /// </summary>
    IEnumerator<Wait> TeachFirstFruit()
    {
        first = spawner.HangFirst();
        Every(1.2f, Hint);
        yield return Wait.While(() => centerArea.currentFruitIndex != first.fruitIndex);
        Cancel(Hint);
        first.IsEnabled = true;
        spawner.StartSpawning();

        void Hint() => fruitButtons[first.fruitIndex].Icon().PunchScale(1.3f);
    }
}
