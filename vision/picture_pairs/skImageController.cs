using Whale.Vision.RedBlue;

namespace Whale.Vision.PicturePairs;

/// <summary>Moves a red and a blue picture apart, so that the eyes diverge, and back together.</summary>
public sealed class skImageController : Component
{
    /// <summary>Seconds for which the pictures rest at each end of their movement.</summary>
    const float Pause = 0.2f;

    /// <summary>
    /// Largest distance of each picture from the middle, in millimetres. A value above the default has no effect, because the eyes can't
    /// diverge further.
    /// </summary>
    public float maxSeparateDistance = RedBluePair.MaxOffsetMillimetres;

    /// <summary>The red and the blue picture.</summary>
    public RedBluePair pair;

    // Pictures for each eye. Both lists have the same length.
    public Art[] redSprites = [];
    public Art[] blueSprites = [];

    /// <summary>
    /// How far the pictures move with each press of a button: 60 moves them at once from the middle to their largest distance, and 5 needs
    /// twelve presses.
    /// </summary>
    public float manualMoveSpeed = 5;

    /// <summary>Change of <see cref="CurrentSeparation"/> per second while the pictures move automatically.</summary>
    public float autoMoveSpeed = 2;

    /// <summary><see cref="CurrentSeparation"/> in the previous frame.</summary>
    float previousSeparation;

    public int ImageCount => redSprites.Length;

    /// <summary>Distance between the pictures, from 0 (they overlap completely) to 1 (they are furthest apart).</summary>
    public float CurrentSeparation
    {
        get => -pair.Offset / MaxDistance; // The eyes diverge, so the offset is negative.
        private set => pair.Offset = -MaxDistance * Math.Clamp(value, 0, 1);
    }

    /// <summary>Largest distance of each picture from the middle, in points.</summary>
    float MaxDistance => Ruler.FromMillimetresOrLess(MathF.Min(maxSeparateDistance, RedBluePair.MaxOffsetMillimetres));

    /// <summary>Change of <see cref="CurrentSeparation"/> by each step with which the child moves the pictures.</summary>
    float ManualStep => manualMoveSpeed / 60;

    /// <summary>Whether the pictures are moving towards each other, or have just met.</summary>
    public bool IsJoining { get; private set; }

    /// <summary>
    /// Whether the child can move the pictures together. A new pair first has to move apart, either by itself as far as it can, or by hand.
    /// </summary>
    public bool CanBeJoined { get; private set; }

    public void LoadImagePair(int index)
    {
        pair.Red.Art = redSprites[index];
        pair.Blue.Art = blueSprites[index];
        StopAutoMode();
        CurrentSeparation = 0;
        CanBeJoined = false;
    }

    /// <summary>
    /// Finds out whether the pictures have moved apart or together, and plays a quiet sound each time they meet automatically.
    /// </summary>
    protected override void OnUpdate()
    {
        // If the window becomes larger, the distance in millimetres grows too. The eyes can't diverge further than to the limit.
        if (CurrentSeparation > 1) CurrentSeparation = 1;

        var separation = CurrentSeparation;
        if (separation != previousSeparation) IsJoining = separation < previousSeparation;
        var haveMet = separation == 0 && previousSeparation > 0;
        if (haveMet)
        {
            Node.PunchScale(1.1f);
            Sound.Play(Sounds.Pop, 0.5f);
        }
        var areFullyApart = separation > 1 - ManualStep;
        if (areFullyApart) CanBeJoined = true;
        previousSeparation = separation;
    }

    public void ManualSeparate()
    {
        Move(1);
        CanBeJoined = true;
    }

    /// <summary>Moves the two pictures one step towards each other. Returns whether this step has brought them together.</summary>
    public bool ManualMerge()
    {
        Move(-1);
        if (CurrentSeparation > 0) return false;
        CanBeJoined = false;
        // The child hears the sound for a right answer, so `OnUpdate` must not play another one.
        previousSeparation = 0;
        Node.MarkCorrect();
        return true;
    }

    /// <summary>Moves the pictures one step apart if the direction is 1, and one step together if it is -1.</summary>
    void Move(int direction)
    {
        StopAutoMode();
        var separation = CurrentSeparation + direction * ManualStep;
        // On most displays, rounding errors leave a tiny distance after the last step.
        const float invisibleSeparation = 0.001f;
        CurrentSeparation = separation < invisibleSeparation ? 0 : separation;
    }

    public void SetAutoSpeed(float speed) => autoMoveSpeed = Math.Clamp(speed, 0.5f, 10);

    public void StartAutoMode() => MoveBetween(-MaxDistance, 0);

    /// <summary>Moves the pictures apart, and then waits until the child moves them back together.</summary>
    public void MoveApart() => MoveBetween(-MaxDistance); // With a single offset, the pictures stay there.

    void MoveBetween(params float[] offsets) =>
        pair.MoveBetween(offsets, () => MaxDistance * autoMoveSpeed, Ease.Linear, Pause);

    public void StopAutoMode() => pair.StopMoving();
}
