using Whale.Vision.RedBlue;

namespace Whale.Vision.PicturePairs;

/// <summary>Lets a red and a blue picture part, so that the eyes part too, and brings them back together.</summary>
public sealed class skImageController : Component
{
    /// <summary>Seconds for which they rest together and apart.</summary>
    const float Pause = 0.2f;

    /// <summary>How long a step by hand lasts, whatever the frame rate.</summary>
    const float Step = 1 / 60f;

    public required Picture redImage, blueImage;

    /// <summary>As many for the one eye as for the other.</summary>
    public required Art[] redSprites, blueSprites;

    /// <summary>
    /// How many millimetres each picture is from the middle when they are wholly apart. Together that is from one eye of a child to
    /// the other: both look straight ahead then, as into the distance, and can't be asked for more.
    /// </summary>
    public float maxSeparateDistance = 25;

    /// <summary>How often in a second they could go the whole way, by hand and by themselves.</summary>
    public float manualMoveSpeed = 5, autoMoveSpeed = 2;

    Routine? autoMode;

    public int ImageCount => redSprites.Length;

    /// <summary>From 0, where they are one, to 1.</summary>
    public float CurrentSeparation
    {
        get;
        private set
        {
            field = Math.Clamp(value, 0, 1);
            Pair.Part(redImage, blueImage, -Ruler.Points(maxSeparateDistance) * field);
        }
    }

    public void LoadImagePair(int index)
    {
        (redImage.Art, blueImage.Art) = (redSprites[index], blueSprites[index]);
        CurrentSeparation = 0;
    }

    public void ManualSeparate() => CurrentSeparation += Step * manualMoveSpeed;
    public void ManualMerge() => CurrentSeparation -= Step * manualMoveSpeed;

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
