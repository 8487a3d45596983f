namespace Whale.Vision.Gratings;

/// <summary>
/// Lets the child choose a background. On the first page of a game, a button for each background appears instead of the start button.
/// During a game, these buttons appear on a panel, and the game pauses.
/// </summary>
sealed class BackgroundChooser : Component
{
    /// <summary>
    /// Seconds until the guide hand points at the <see cref="Samples"/>. This gives the child time to watch the demo on the start page.
    /// </summary>
    const float Patience = 8;

    /// <summary>The buttons for choosing a background.</summary>
    public required Node Samples { get; init; }

    public required Node Cover { get; init; }

    /// <summary>The panel that shows the <see cref="Samples"/> during a game.</summary>
    public required Node Card { get; init; }

    /// <summary>The button that lets the child choose another background.</summary>
    public required Node ReopenButton { get; init; }

    /// <summary>Whether the guide hand points at the <see cref="Samples"/> at once, without waiting for <see cref="Patience"/>.</summary>
    bool isPointing;

    /// <summary>Closes the chooser and keeps the current background. Null until the child has chosen a background.</summary>
    public Action? Keep { get; set; }

    /// <summary>The other parts of the page that contain buttons. These parts are hidden until the child has chosen a background.</summary>
    IEnumerable<Node> Others => Samples.Parent!.Children.Where(item => item != Samples && item.GetInChildren<Button>());

    /// <summary>Whether the child has tapped in this frame, but not on a button.</summary>
    bool IsMissed => Input.WasPointerPressed && !World.FindAll<Button>(hidden: true).Exists(button => button.PressFrame == Time.Frame);

    protected override void OnEnable()
    {
        var page = World.Find<Pages>() is { IsAtStart: true } pages ? pages.Node.Children[0] : null;
        Cover.IsActive = !page;
        (page ? page : Card).AddElement(Samples).Show();
        foreach (var other in Others) other.Hide();
        ReopenButton.Hide();
        Samples.PunchScale(1.05f);
        isPointing = page && !page.GetInChildren<Demo>();
    }

    protected override void OnUpdate()
    {
        if (IsMissed)
        {
            Samples.PunchScale(1.05f);
            isPointing = true;
        }
        Samples.GetInChildren<Button>()!.ShowGuideHand(idleSeconds: isPointing ? 0 : Patience);
        if (!Samples.IsActiveInTree) Keep?.Invoke(); // the page with the samples has closed
    }

    protected override void OnDisable()
    {
        Samples.Hide();
        foreach (var other in Others) other.Show();
        Samples.Parent!.Get<Layout>()?.Arrange(); // updates the page immediately, not in the next frame
        ReopenButton.Show();
    }

    protected override bool OnBack()
    {
        Keep?.Invoke();
        return Keep != null;
    }
}
