namespace Whale.Vision.Gratings;

/// <summary>
/// Lets the child choose a background. On a game's first page, the choice first takes the place of the start button. Later it covers the
/// game, which is paused, so that nobody can go on searching while the clock stands.
/// </summary>
sealed class BackgroundChooser : Component
{
    /// <summary>
    /// Seconds until a hand points at the samples. The demo on the page has a hand too, which the child should see first.
    /// </summary>
    const float Patience = 8;

    /// <summary>The buttons to choose from.</summary>
    public required Node Samples { get; init; }

    public required Node Cover { get; init; }

    /// <summary>Holds the samples on the cover.</summary>
    public required Node Card { get; init; }

    /// <summary>The button that opens the choice again.</summary>
    public required Node ReopenButton { get; init; }

    /// <summary>Whether the hand points at the samples at once, rather than after <see cref="Patience"/>.</summary>
    bool isPointing;

    /// <summary>Restores the last choice. It is null until the child has chosen a background.</summary>
    public Action? Keep { get; set; }

    /// <summary>Neighbours of the samples that contain buttons. They are hidden until a background is chosen.</summary>
    IEnumerable<Node> Others => Samples.Parent!.Children.Where(item => item != Samples && item.GetInChildren<Button>());

    /// <summary>Whether a press in this frame has missed all buttons.</summary>
    bool IsMissed => Input.WasPointerPressed && !World.FindAll<Button>(hidden: true).Exists(button => button.PressFrame == Time.Frame);

    protected override void OnEnable()
    {
        var page = World.Find<Pages>() is { IsAtStart: true } pages ? pages.Node.Children[0] : null;
        Cover.IsActive = !page;
        (page ? page : Card).Put(Samples).Show();
        foreach (var other in Others) other.Hide();
        ReopenButton.Hide();
        Samples.Pop(1.05f);
        isPointing = page && !page.GetInChildren<Demo>();
    }

    protected override void OnUpdate()
    {
        if (IsMissed)
        {
            Samples.Pop(1.05f);
            isPointing = true;
        }
        Samples.GetInChildren<Button>()!.PointOut(after: isPointing ? 0 : Patience);
        if (!Samples.IsShown) Keep?.Invoke(); // The game has left its first page without a choice.
    }

    protected override void OnDisable()
    {
        Samples.Hide();
        foreach (var other in Others) other.Show();
        Samples.Parent!.Get<Layout>()?.Arrange(); // so that a wide card is in the right position from its first frame on
        ReopenButton.Show();
    }

    protected override bool OnBack()
    {
        Keep?.Invoke();
        return Keep != null;
    }
}
