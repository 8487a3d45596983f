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

    /// <summary>The picture that shows whether the last answer was right, or null.</summary>
    Node? resultPicture;

    /// <summary>Removes the picture with the result.</summary>
    public void Clear()
    {
        if (resultPicture) resultPicture.Destroy();
    }

    public void UpdateAnimalIcons(int leftAnimalIndex, int rightAnimalIndex)
    {
        ShowAnimal(leftAnimalButton, animalSprites[leftAnimalIndex]);
        ShowAnimal(rightAnimalButton, animalSprites[rightAnimalIndex]);
    }

    static void ShowAnimal(Button button, Art sprite)
    {
        button.SetPicture(sprite);
        button.PunchScale();
    }

    public void ShowResult(Button chosen, bool isCorrect)
    {
        if (isCorrect) chosen.MarkCorrect();
        else chosen.MarkWrong();
        var picture = gamePanel.AddElement(Picture(isCorrect ? successImage : failImage, 300)).At(0, 190).Node;
        resultPicture = picture;
        picture.UniformScale = 0;
        var growing = picture.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
        picture.FadeTo(0, 0.25f).Delay(resultDisplayTime).Then(picture.Destroy);
        // After a right answer, the picture pulses as soon as it has grown to its full size.
        if (isCorrect) growing.ThenStart(picture.ScaleTo(1.1f, 0.25f).PingPong().Repeat());
    }
}
