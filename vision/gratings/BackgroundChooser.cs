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
    const float SecondsBeforeHand = 8;

    /// <summary>The row of buttons for choosing a background.</summary>
    public required Node Samples { get; init; }

    /// <summary>Covers the game with the <see cref="Card"/>, and pauses the game.</summary>
    public required Node Cover { get; init; }

    /// <summary>The panel that shows the <see cref="Samples"/> during a game.</summary>
    public required Node Card { get; init; }

    /// <summary>The button that lets the child choose another background.</summary>
    public required Node ReopenButton { get; init; }

    /// <summary>
    /// Returns to the current background. Called if the child closes the chooser without choosing. Null until the child has chosen a
    /// background.
    /// </summary>
    public Action? OnCancel { get; set; }

    /// <summary>Whether the guide hand points at the <see cref="Samples"/> at once, without waiting.</summary>
    bool isPointing;

    /// <summary>The first page of the game, or null if the game has left it.</summary>
    Node? FirstPage => World.Find<Pages>() is { IsAtStart: true } pages ? pages.Node.Children[0] : null;

    /// <summary>The other parts of the page that contain buttons. These parts are hidden until the child has chosen a background.</summary>
    IEnumerable<Node> OtherControls => Samples.Parent!.Children.Where(item => item != Samples && item.GetInChildren<Button>());

    /// <summary>Whether the child has tapped in this frame, but not on a button.</summary>
    bool HasMissedButtons
    {
        get
        {
            if (!Input.WasPointerPressed) return false;
            var buttons = World.FindAll<Button>(includeHidden: true);
            return !buttons.Exists(button => button.PressFrame == Time.Frame);
        }
    }

    protected override void OnEnable()
    {
        // The first page shows the choice itself. Later, the choice is on a card in front of the paused game.
        var firstPage = FirstPage;
        Cover.IsActive = !firstPage;
        var holder = Card;
        if (firstPage) holder = firstPage;
        holder.AddElement(Samples); // moves the row there from its previous holder
        Samples.Show();
        foreach (var control in OtherControls) control.Hide();
        ReopenButton.Hide();
        Samples.PunchScale(1.05f);
        // If there is no demo to watch, the hand needn't wait.
        isPointing = firstPage && !firstPage.GetInChildren<Demo>();
    }

    protected override void OnUpdate()
    {
        if (HasMissedButtons)
        {
            Samples.PunchScale(1.05f);
            isPointing = true;
        }
        Samples.GetInChildren<Button>()!.ShowGuideHand(idleSeconds: isPointing ? 0 : SecondsBeforeHand);
        // The row is on the first page, but this component isn't. So it notices when the game opens another page instead.
        var hasPageClosed = !Samples.IsActiveInTree;
        if (hasPageClosed) OnCancel?.Invoke();
    }

    protected override bool OnBack()
    {
        OnCancel?.Invoke();
        return OnCancel != null;
    }

    protected override void OnDisable()
    {
        Samples.Hide();
        foreach (var control in OtherControls) control.Show();
        Samples.Parent!.Get<Layout>()?.Arrange(); // updates the page immediately, not in the next frame
        ReopenButton.Show();
    }
}
