namespace Whale.Media.ColouringBook;

/// <summary>
/// A carousel of pages that wraps around at both ends. The player changes the page by swiping, or with the arrows or dots.
/// </summary>
public sealed class ScrollSlider : Component
{
    /// <summary>Minimum speed, in points per second, at which even a short swipe turns the page.</summary>
    const float QuickSwipe = 350;

    const float lerpSpeed = 8;

    /// <summary>Maximum scroll speed in points per second. Faster pictures would flicker.</summary>
    const float MaxSpeed = 1000;

    public ShapesManager book;
    public required Node[] groups;
    public required RoundedPanel[] pointers;

    /// <summary>The buttons on all pages of the album, one for each picture to colour.</summary>
    public required Button[] entries;

    public int currentGroupIndex;

    float speed;
    bool isDragged;

    float Ring => groups.Length * Screen.Size.X;

    /// <summary>Horizontal scroll position. Setting it moves all pages.</summary>
    float Position
    {
        get;
        set
        {
            field = MathF.IEEERemainder(value, Ring);
            for (var i = 0; i < groups.Length; i++)
            {
                var x = MathF.IEEERemainder(i * Screen.Size.X + field, Ring);
                groups[i].LocalPosition2D = new(x, groups[i].LocalPosition2D.Y);
                groups[i].IsActive = MathF.Abs(x) < Screen.Size.X;
            }
        }
    }

    public void NextGroup() => GoTo(currentGroupIndex + 1);
    public void PreviousGroup() => GoTo(currentGroupIndex - 1);

    /// <summary>Turns to the page with the given index. The index wraps around at both ends.</summary>
    public void GoTo(int group)
    {
        group = (group + groups.Length) % groups.Length;
        if (group != currentGroupIndex) Sound.Play(Sounds.Turn);
        currentGroupIndex = group;
        for (var i = 0; i < pointers.Length; i++) pointers[i].Color = i == currentGroupIndex ? Theme.Amber : Theme.White;
    }

    /// <summary>Shows the album page with the most recently opened picture, and highlights this picture.</summary>
    protected override void OnStart()
    {
        var last = entries[book.lastSelectedShape];
        if (book.HasLastShape) last.ChooseInsteadOf();
        currentGroupIndex = Array.FindIndex(groups, group => group.GetAllInChildren<Button>().Contains(last));
        GoTo(currentGroupIndex);
        Position = -currentGroupIndex * Screen.Size.X;
    }

    protected override void OnPointerDragStart() => (isDragged, speed) = (true, 0);

    protected override void OnPointerDragEnd()
    {
        isDragged = false;
        if (speed < -QuickSwipe) NextGroup();
        else if (speed > QuickSwipe) PreviousGroup();
        else GoTo((int)MathF.Round(-Position / Screen.Size.X));
    }

    protected override void OnUpdate()
    {
        if (isDragged)
        {
            Position += Input.PointerDelta.X;
            speed = float.Lerp(speed, Input.PointerDelta.X / Time.RealDelta, 0.4f);
        }
        else
        {
            var (distance, most) = (MathF.IEEERemainder(-currentGroupIndex * Screen.Size.X - Position, Ring), MaxSpeed * Time.RealDelta);
            Position += Math.Clamp(distance * MathF.Min(1, lerpSpeed * Time.RealDelta), -most, most);
        }
    }
}
