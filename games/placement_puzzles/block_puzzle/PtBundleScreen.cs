namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>
/// Lets the list on its node show the packs of one bundle at a time. With an arrow or a swipe, the child slides to the next or the previous
/// bundle.
/// </summary>
public sealed class PtBundleScreen : Component
{
    const float SlideSeconds = 0.5f;

    /// <summary>A swipe has to move the packs at least this far. A finger that moves up or down also moves a little sideways.</summary>
    const float MinSwipe = 60;

    public Button leftBundleButton, rightBundleButton;

    int currentBundleIndex;

    public string BundleName => PtPackInfo.BundleNames[currentBundleIndex];

    static int LastBundleIndex => PtPackInfo.BundleNames.Count - 1;

    ScrollList PackList => Node.Get<ScrollList>()!;

    /// <summary>Scroll position at which the current bundle is visible.</summary>
    float CurrentBundleX => currentBundleIndex * Node.Get<Box>()!.Size.X;

    /// <summary>Puts the packs back in their place, because the page may have closed while the child dragged them.</summary>
    protected override void OnEnable() => ScrollTo(CurrentBundleX);

    protected override void OnUpdate()
    {
        leftBundleButton.IsInteractable = currentBundleIndex > 0;
        rightBundleButton.IsInteractable = currentBundleIndex < LastBundleIndex;
    }

    public void OnLeftButtonClicked() => Slide(-1);
    public void OnRightButtonClicked() => Slide(1);

    /// <summary>The packs have followed the finger until now. Slides on in the same direction.</summary>
    protected override void OnPointerDragEnd()
    {
        var distance = PackList.Position.X - CurrentBundleX;
        var direction = MathF.Abs(distance) < MinSwipe ? 0 : MathF.Sign(distance);
        Slide(direction);
    }

    /// <param name="direction">1 for the next bundle, -1 for the previous one, or 0 to return to the current one.</param>
    void Slide(int direction)
    {
        var isSliding = !PackList.IsEnabled;
        if (isSliding) return;
        currentBundleIndex = Math.Clamp(currentBundleIndex + direction, 0, LastBundleIndex);
        PackList.IsEnabled = false; // The child can't drag the packs meanwhile.
        this.Animate(from: PackList.Position.X, to: CurrentBundleX, SlideSeconds, ScrollTo)
            .Then(() => PackList.IsEnabled = true);
    }

    void ScrollTo(float x) => PackList.Position = new(x, 0);
}
