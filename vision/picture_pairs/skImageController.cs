using Whale.Vision.RedBlue;

namespace Whale.Vision.PicturePairs;

/// <summary>Moves a red picture to the left and a blue one to the right, and back together.</summary>
public sealed class skImageController : Component
{
    const float Pause = 0.2f;

    /// <summary>A step by hand lasts one of these, whatever the frame rate.</summary>
    const float StepsPerSecond = 60;

    public Picture? redImage, blueImage;
    public Art?[] redSprites = [], blueSprites = [];

    /// <summary>How far each picture is from the middle when they are wholly apart.</summary>
    public float maxSeparateDistance = 400;

    /// <summary>Of the whole way, in a second of steps by hand.</summary>
    public float manualMoveSpeed = 5;

    float autoMoveSpeed = 2;
    float currentSeparation;
    Routine? autoMode;

    /// <summary>From 0, where they are one, to 1.</summary>
    public float CurrentSeparation
    {
        get => currentSeparation;
        private set
        {
            currentSeparation = Math.Clamp(value, 0, 1);
            Pair.Part(redImage, blueImage, -maxSeparateDistance * currentSeparation);
        }
    }

    public void LoadImagePair(int index)
    {
        if (index < 0 || index >= redSprites.Length || index >= blueSprites.Length)
        {
            Log.Error($"图片索引超出范围: {index}");
            return;
        }
        if (redImage) redImage.Art = redSprites[index];
        if (blueImage) blueImage.Art = blueSprites[index];
        CurrentSeparation = 0;
    }

    public void ManualSeparate() => CurrentSeparation += manualMoveSpeed / StepsPerSecond;
    public void ManualMerge() => CurrentSeparation -= manualMoveSpeed / StepsPerSecond;

    /// <summary>How often in a second they could go the whole way.</summary>
    public void SetAutoSpeed(float speed) => autoMoveSpeed = Math.Clamp(speed, 0.5f, 10);

    public void StartAutoMode()
    {
        StopAutoMode();
        autoMode = Run(PartAndMeet());
    }

    public void StopAutoMode() => autoMode?.Stop();

    IEnumerator<Wait> PartAndMeet()
    {
        while (true)
        {
            for (; CurrentSeparation < 1; CurrentSeparation += Time.Delta * autoMoveSpeed) yield return Wait.NextFrame;
            yield return Wait.Seconds(Pause);
            for (; CurrentSeparation > 0; CurrentSeparation -= Time.Delta * autoMoveSpeed) yield return Wait.NextFrame;
            yield return Wait.Seconds(Pause);
        }
    }
}
