namespace Whale.PlacementPuzzles.Seesaw;

/// <summary>The buttons with the two animals to choose from, and the picture that shows whether the answer was right.</summary>
public sealed class KsUIManager : Component
{
    /// <summary>Seconds until the picture with the result fades out.</summary>
    const float resultDisplayTime = 1.5f;

    /// <summary>A picture for each kind of animal.</summary>
    public required Art[] animalSprites;

    public required Art successImage, failImage;
    public Node gamePanel;
    public Button leftAnimalButton, rightAnimalButton;

    Node? answer;

    public void Clear()
    {
        if (answer) answer.Destroy();
    }

    public void UpdateAnimalIcons(int leftAnimalIndex, int rightAnimalIndex)
    {
        Switch(leftAnimalButton, animalSprites[leftAnimalIndex]);
        Switch(rightAnimalButton, animalSprites[rightAnimalIndex]);
    }

    static void Switch(Button button, Art sprite)
    {
        button.SetPicture(sprite);
        button.PunchScale();
    }

    public void ShowResult(Button chosen, bool isRight)
    {
        if (isRight) chosen.MarkCorrect();
        else chosen.MarkWrong();
        answer = gamePanel.AddElement(Picture(isRight ? successImage : failImage, 300)).At(0, 190).Node;
        answer.UniformScale = 0;
        var growing = answer.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
        answer.FadeTo(0, 0.25f).Delay(resultDisplayTime).Then(answer.Destroy);
        if (isRight) growing.Then(answer.ScaleTo(1.1f, 0.25f).PingPong().Repeat());
    }
}
