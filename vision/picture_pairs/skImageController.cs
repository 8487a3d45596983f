using Whale.Vision.RedBlue;

namespace Whale.Vision.PicturePairs;

/// <summary>Lets a red and a blue picture part, so that the eyes part too, and brings them back together.</summary>
public sealed class skImageController : Component
{
    /// <summary>Seconds for which they rest together and apart.</summary>
    const float Pause = 0.2f;

    /// <summary>How long a step by hand lasts, whatever the frame rate.</summary>
    const float Step = 1 / 60f;

    public EyePair halves;

    /// <summary>As many for the one eye as for the other.</summary>
    public Art[] redSprites = [], blueSprites = [];

    /// <summary>How many millimetres each picture is from the middle when they are wholly apart.</summary>
    const float maxSeparateDistance = EyePair.Farthest;

    /// <summary>How often in a second they could go the whole way, by hand and by themselves.</summary>
    public float manualMoveSpeed = 5, autoMoveSpeed = 2;

    public int ImageCount => redSprites.Length;

    /// <summary>From 0, where they are one, to 1.</summary>
    public float CurrentSeparation
    {
        get => -halves.Distance / FullDistance;
        private set => halves.Distance = -FullDistance * Math.Clamp(value, 0, 1);
    }

    /// <summary>The whole way of each, in points.</summary>
    float FullDistance => Ruler.PointsWithin(maxSeparateDistance);

    /// <summary>Whether the pictures come together, or have just done so.</summary>
    public bool IsJoining { get; private set; }

    float separation;

    /// <summary>Whether they have parted since the child last brought them together.</summary>
    bool canBeJoined;

    /// <summary>Tells each time that the two have become one by themselves, softly, since it comes again and again.</summary>
    protected override void OnUpdate()
    {
        var before = separation;
        separation = CurrentSeparation;
        if (separation != before) IsJoining = separation < before;
        if (before > 0 && separation == 0)
        {
            Node.Pop(1.1f);
            Sound.Play(Sounds.Pop, 0.5f);
        }
        canBeJoined |= separation > 0;
    }

    public void LoadImagePair(int index)
    {
        (halves.Red.Art, halves.Blue.Art) = (redSprites[index], blueSprites[index]);
        StopAutoMode();
        CurrentSeparation = 0;
        canBeJoined = false;
    }

    public void ManualSeparate() => Move(1);

    /// <summary>Tells whether the child has made them one, also where they had just met by themselves.</summary>
    public bool ManualMerge()
    {
        Move(-1);
        if (!canBeJoined || CurrentSeparation > 0) return false;
        (canBeJoined, separation) = (false, 0);
        Node.Accept();
        return true;
    }

    void Move(int direction)
    {
        StopAutoMode();
        CurrentSeparation += direction * Step * manualMoveSpeed;
    }

    public void SetAutoSpeed(float speed) => autoMoveSpeed = Math.Clamp(speed, 0.5f, 10);

    public void StartAutoMode() => Visit(-FullDistance, 0);

    /// <summary>They part once, and wait for the child.</summary>
    public void Part() => Visit(-FullDistance);

    void Visit(params float[] distances) => halves.Visit(distances, () => FullDistance * autoMoveSpeed, Ease.Linear, Pause);
    public void StopAutoMode() => halves.Rest();
}
