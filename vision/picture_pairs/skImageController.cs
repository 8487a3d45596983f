using Whale.Vision.RedBlue;

namespace Whale.Vision.PicturePairs;

/// <summary>Moves a red and a blue picture apart, so that the eyes diverge, and back together.</summary>
public sealed class skImageController : Component
{
    /// <summary>Seconds for which the pictures rest at each end of their movement.</summary>
    const float Pause = 0.2f;

    public EyePair halves;

    /// <summary>Pictures for each eye. Both lists have the same length.</summary>
    public Art[] redSprites = [], blueSprites = [];

    /// <summary>Largest distance of each picture from the middle, in millimetres.</summary>
    const float maxSeparateDistance = EyePair.Farthest;

    /// <summary>
    /// While the child holds a button, the pictures move in steps. Each step changes <see cref="CurrentSeparation"/> by a sixtieth of this
    /// value.
    /// </summary>
    public float manualMoveSpeed = 5;

    /// <summary>Change of <see cref="CurrentSeparation"/> per second while the pictures move automatically.</summary>
    public float autoMoveSpeed = 2;

    public int ImageCount => redSprites.Length;

    /// <summary>Distance between the pictures, from 0 (they overlap completely) to 1 (they are furthest apart).</summary>
    public float CurrentSeparation
    {
        get => -halves.Offset / FullDistance;
        private set => halves.Offset = -FullDistance * Math.Clamp(value, 0, 1);
    }

    /// <summary>Largest distance of each picture from the middle, in points.</summary>
    float FullDistance => Ruler.FromMillimetresAtMost(maxSeparateDistance);

    /// <summary>Whether the pictures are moving towards each other, or have just met.</summary>
    public bool IsJoining { get; private set; }

    float separation;

    /// <summary>Whether the pictures have moved apart since the child last joined them.</summary>
    bool canBeJoined;

    /// <summary>Plays a quiet sound each time the pictures meet while they move automatically.</summary>
    protected override void OnUpdate()
    {
        var before = separation;
        separation = CurrentSeparation;
        if (separation != before) IsJoining = separation < before;
        if (before > 0 && separation == 0)
        {
            Node.PunchScale(1.1f);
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

    /// <summary>Moves the two pictures one step towards each other. Returns whether this step has brought them together.</summary>
    public bool ManualMerge()
    {
        Move(-1);
        if (!canBeJoined || CurrentSeparation > 0) return false;
        (canBeJoined, separation) = (false, 0);
        Node.MarkCorrect();
        return true;
    }

    void Move(int direction)
    {
        StopAutoMode();
        CurrentSeparation += direction * manualMoveSpeed / 60;
    }

    public void SetAutoSpeed(float speed) => autoMoveSpeed = Math.Clamp(speed, 0.5f, 10);

    public void StartAutoMode() => Visit(-FullDistance, 0);

    /// <summary>Moves the pictures apart, and then waits until the child moves them back together.</summary>
    public void Part() => Visit(-FullDistance);

    void Visit(params float[] distances) => halves.Visit(distances, () => FullDistance * autoMoveSpeed, Ease.Linear, Pause);
    public void StopAutoMode() => halves.Rest();
}
