namespace Whale.Dichoptic.FallingFruit;

/// <summary>Lets the child choose which eye sees the falling fruit, and then runs the game.</summary>
public sealed class DuGameManager : Game
{
    public Node startPanel;
    public DuFruitSpawner spawner;

    /// <summary>The bowl into which the fruit falls.</summary>
    public DuCenterArea centerArea;

    /// <summary>A button for each kind of fruit.</summary>
    public Button[] fruitButtons = [];

    /// <summary>Parent of all objects that show fruit.</summary>
    public Node fruitLayer;

    public StripedBackground background;
    public Shaft shaft;

    /// <summary>The first fruit. It doesn't fall until the child presses the correct button.</summary>
    DuFruitController? first;

    /// <summary>The button that the child has to press before the first fruit falls, or null if the fruit has fallen already.</summary>
    Button? FirstButton => first && first.IsHanging ? fruitButtons[first.fruitIndex] : null;

    protected override void OnCreate()
    {
        for (var i = 0; i < fruitButtons.Length; i++) RegisterFruitButton(fruitButtons[i], fruitIndex: i);
        spawner.FruitTapped.Add(PunchButtons);
        spawner.FruitFallen.Add(DeselectButtons);
    }

    /// <summary>
    /// Makes a fruit button react as soon as it is pressed, because the fruit could reach the bowl before the finger is lifted.
    /// </summary>
    void RegisterFruitButton(Button button, int fruitIndex) => button.OnPress(() =>
    {
        var firstButton = FirstButton;
        if (firstButton && button != firstButton)
        {
            button.MarkWrong();
            return;
        }
        centerArea.SetFruit(fruitIndex);
        button.HighlightAmong(fruitButtons);
    });

    /// <summary>Shows a child who taps the falling fruit that the buttons are to be tapped instead.</summary>
    void PunchButtons()
    {
        foreach (var button in fruitButtons) button.PunchScale();
    }

    /// <summary>Removes the highlight from all buttons. This doesn't change which fruit the bowl accepts.</summary>
    void DeselectButtons() => GameExtensions.HighlightAmong(chosen: null, fruitButtons);

    public void SelectEye(Eye eye)
    {
        fruitLayer.ShowOnlyTo(eye); // hides the fruit from the other eye
        spawner.trainedEye = eye;
        background.TrainedEye = eye;
        var colorBehindFruit = Scenery.ForTrainedEye(eye).TopColor;
        shaft.Color = colorBehindFruit;
        foreach (var button in fruitButtons) button.Node.Get<ButtonLook>()!.Color = colorBehindFruit;
        startPanel.Open();
    }

    protected override void ResetRound()
    {
        spawner.StopSpawning();
        centerArea.Empty();
        DeselectButtons();
    }

    protected override void Begin() => Run(TeachFirstFruit());

    /// <summary>
    /// Hangs the first fruit above the bowl until the child presses the button with its picture. As a hint, that picture bounces.
    /// </summary>
    IEnumerator<Wait> TeachFirstFruit()
    {
        first = spawner.HangFirstFruit();
        Every(1.2f, Hint);
        yield return Wait.While(() => centerArea.currentFruitIndex != first.fruitIndex);
        Cancel(Hint);
        first.IsHanging = false;
        spawner.StartSpawning();

        void Hint() => fruitButtons[first.fruitIndex].Icon().PunchScale(1.3f);
    }

    protected override void OnUpdate()
    {
        var lowestFruit = spawner.Node.GetAllInChildren<DuFruitController>().MinBy(fruit => fruit.Node.Position2D.Y);
        if (lowestFruit) ShowGuideHand(fruitButtons[lowestFruit.fruitIndex].Icon(), idleSeconds: 10);
    }
}
