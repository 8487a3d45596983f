namespace Whale.PlacementPuzzles.Seesaw;

/// <summary>The buttons with the two animals to choose from, and the picture that shows whether the answer was right.</summary>
public sealed class KsUIManager : Component
{
    /// <summary>Seconds from an answer until the picture with the result fades out.</summary>
    public float resultDisplayTime = 1.5f;

    /// <summary>Seconds in which the picture with the result fades in. The animals on the buttons change in the same time.</summary>
    public float fadeInDuration = 0.25f;

    /// <summary>Seconds in which the picture with the result fades out.</summary>
    public float fadeOutDuration = 0.25f;

    /// <summary>A picture for each kind of animal.</summary>
    public required Art[] animalSprites;

    public required Art successImage, failImage;
    public Node gamePanel;
    public Button leftAnimalButton, rightAnimalButton;

    /// <summary>The picture that shows whether the last answer was right, or null.</summary>
    Node? resultPicture;

    /// <summary>Seconds from an answer until the picture with the result is gone.</summary>
    public float SecondsToEndOfResult => resultDisplayTime + fadeOutDuration;

    /// <summary>Removes the picture with the result.</summary>
    public void Clear()
    {
        if (resultPicture) resultPicture.Destroy();
    }

    public void UpdateAnimalIcons(int leftAnimalIndex, int rightAnimalIndex)
    {
        SwitchIconWithAnimation(leftAnimalButton, animalSprites[leftAnimalIndex]);
        SwitchIconWithAnimation(rightAnimalButton, animalSprites[rightAnimalIndex]);
    }

    /// <summary>Lets the old animal shrink and fade, and then the new one appear in its place.</summary>
    void SwitchIconWithAnimation(Button button, Art sprite)
    {
        var halfSeconds = fadeInDuration / 2;
        var icon = button.Icon();
        icon.StopTweens(); // The child may have left the game and started it again before the previous animal was shown.
        icon.ScaleTo(0.8f, halfSeconds);
        icon.FadeTo(0, halfSeconds).Then(ShowNewAnimal);

        void ShowNewAnimal()
        {
            icon.Art = sprite;
            icon.ScaleTo(1, halfSeconds);
            icon.FadeTo(1, halfSeconds);
        }
    }

    public void ShowResult(Button chosen, bool isCorrect)
    {
        if (isCorrect) chosen.MarkCorrect();
        else chosen.MarkWrong();
        var picture = gamePanel.AddElement(Picture(isCorrect ? successImage : failImage, 300)).At(0, 190).Node;
        resultPicture = picture;
        picture.Add(new FadeGroup { Alpha = 0 });
        picture.FadeTo(1, fadeInDuration);
        picture.FadeTo(0, fadeOutDuration).Delay(resultDisplayTime).Then(picture.Destroy);
        if (!isCorrect) return;
        picture.UniformScale = 0.9f;
        picture.ScaleTo(1.1f, 0.5f).Ease(Ease.InOut).PingPong().Repeat();
    }
}
