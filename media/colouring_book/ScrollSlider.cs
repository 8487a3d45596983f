namespace Whale.Media.ColouringBook;

/// <summary>A carousel of pages. The player changes the page by swiping, or with the arrows or dots.</summary>
public sealed class ScrollSlider : Component
{
    /// <summary>Minimum speed, in points per second, at which even a short swipe turns the page.</summary>
    const float MinSwipeSpeed = 350;

    /// <summary>Maximum scroll speed in points per second. Faster pictures would flicker.</summary>
    const float MaxSpeed = 1000;

    /// <summary>Speed of the finger, in points per second, above which the pictures that follow it flash.</summary>
    const float MaxCalmSwipeSpeed = 1500;

    /// <summary>
    /// If <see cref="speed"/> exceeds the absolute <see cref="velocity"/> by this many points per second, the finger shakes the album.
    /// </summary>
    const float MinShakeSpeed = 300;

    /// <summary>Speed at which a page moves to its place, as a fraction of the remaining distance per second.</summary>
    public float lerpSpeed = 8;

    /// <summary>Whether the first page follows the last one. Otherwise, the album ends there.</summary>
    public bool loop = true;

    public ShapesManager book;

    /// <summary>The pages of the album.</summary>
    public required Node[] groups;

    /// <summary>The dots below the pages, which show which page is open.</summary>
    public required RoundedPanel[] pointers;

    public required Button previousButton, nextButton;

    /// <summary>Shows the number of the open page and the number of pages, as in "1/4".</summary>
    public required Label currentGroupText;

    /// <summary>The buttons on all pages of the album, one for each picture to colour.</summary>
    public required Button[] entries;

    public int currentGroupIndex;

    /// <summary>Velocity of the swipe in points per second, averaged over the last frames. Negative to the left.</summary>
    float velocity;

    /// <summary>
    /// Speed of the swipe in points per second, averaged like <see cref="velocity"/>. If the finger moves back and forth, the velocities to
    /// the left and right cancel out, but the speed stays high.
    /// </summary>
    float speed;

    bool isDragged;

    /// <summary>Width of all pages side by side.</summary>
    float TotalWidth => groups.Length * Screen.Size.X;

    /// <summary>Horizontal position of the first page, in points. Setting it moves all pages.</summary>
    float FirstPageX
    {
        get;
        set
        {
            var lastPageOffset = (groups.Length - 1) * Screen.Size.X;
            field = loop ? WrapAround(value) : Math.Clamp(value, -lastPageOffset, 0);
            for (var i = 0; i < groups.Length; i++)
            {
                var x = WrapAround(i * Screen.Size.X + field);
                groups[i].LocalPosition2D = new(x, groups[i].LocalPosition2D.Y);
                groups[i].IsActive = MathF.Abs(x) < Screen.Size.X;
            }
        }
    }

    /// <summary>If the pages form a ring, returns the equivalent position that is nearest to the centre of the screen.</summary>
    float WrapAround(float x) => loop ? MathF.IEEERemainder(x, TotalWidth) : x;

    public void NextGroup() => GoTo(currentGroupIndex + 1);
    public void PreviousGroup() => GoTo(currentGroupIndex - 1);

    /// <summary>
    /// Turns to the page with the given index. Beyond the last page, this is the first one again, or the last one if the album ends there.
    /// </summary>
    public void GoTo(int group)
    {
        var nextGroup = loop ? (group + groups.Length) % groups.Length : Math.Clamp(group, 0, groups.Length - 1);
        if (nextGroup != currentGroupIndex) Sound.Play(Sounds.Turn);
        currentGroupIndex = nextGroup;
        ShowCurrentGroup();
    }

    void ShowCurrentGroup()
    {
        currentGroupText.Text = $"{currentGroupIndex + 1}/{groups.Length}";
        for (var i = 0; i < pointers.Length; i++) pointers[i].Color = i == currentGroupIndex ? Theme.Amber : Theme.White;
        previousButton.IsInteractable = loop || currentGroupIndex > 0;
        nextButton.IsInteractable = loop || currentGroupIndex < groups.Length - 1;
    }

    /// <summary>Shows the album page with the most recently opened picture, and highlights this picture.</summary>
    protected override void OnStart()
    {
        var lastEntry = entries[book.lastSelectedShape]; // the first one if the child hasn't opened any
        if (book.HasLastShape) lastEntry.HighlightAmong(entries);
        currentGroupIndex = Array.FindIndex(groups, group => group.GetAllInChildren<Button>().Contains(lastEntry));
        ShowCurrentGroup();
        FirstPageX = -currentGroupIndex * Screen.Size.X;
    }

    protected override void OnPointerDragStart()
    {
        isDragged = true;
        velocity = 0;
        speed = 0;
    }

    protected override void OnPointerDragEnd()
    {
        isDragged = false;
        var nearestGroup = (int)MathF.Round(-FirstPageX / Screen.Size.X);
        if (velocity < -MinSwipeSpeed) NextGroup();
        else if (velocity > MinSwipeSpeed) PreviousGroup();
        else GoTo(nearestGroup);
    }

    protected override void OnUpdate()
    {
        if (isDragged) FollowFinger();
        else MoveToCurrentGroup();
    }

    void FollowFinger()
    {
        FirstPageX += Input.PointerDelta.X;
        var currentVelocity = Input.PointerDelta.X / Time.RealDelta; // `Delta` would be 0 while the game is paused.
        var coveredFraction = Smoothing.Fraction(ScrollList.VelocitySmoothing, Time.RealDelta);
        velocity = float.Lerp(velocity, currentVelocity, coveredFraction);
        speed = float.Lerp(speed, MathF.Abs(currentVelocity), coveredFraction);
        HideFlashes();
    }

    /// <summary>Lets the window hide flashes, but not during a calm swipe, because the pictures would look torn.</summary>
    void HideFlashes()
    {
        var isShaken = speed - MathF.Abs(velocity) > MinShakeSpeed;
        var isVeryFast = speed > MaxCalmSwipeSpeed;
        if (isShaken || isVeryFast) Input.ReportHaste();
    }

    void MoveToCurrentGroup()
    {
        var remainingOffset = WrapAround(-currentGroupIndex * Screen.Size.X - FirstPageX);
        var step = remainingOffset * Smoothing.Fraction(lerpSpeed, Time.RealDelta);
        var maxStep = MaxSpeed * Time.RealDelta;
        FirstPageX += Math.Clamp(step, -maxStep, maxStep);
    }
}
