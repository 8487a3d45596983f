namespace Whale.Vision.Gratings;

/// <summary>
/// Where the child chooses a background. The first page of a game has that below its example, in the place of the button that begins, which
/// comes afterwards. Later it covers the game, which waits: nobody searches while the clock stands.
/// </summary>
sealed class BackgroundChooser : Component
{
    /// <summary>Seconds. The example has a hand too, and is to be seen first.</summary>
    const float Patience = 8;

    /// <summary>The buttons to choose from.</summary>
    public required Node Samples { get; init; }

    public required Node Cover { get; init; }

    /// <summary>Holds them on the cover.</summary>
    public required Node Card { get; init; }

    /// <summary>The button that leads here.</summary>
    public required Node ReopenButton { get; init; }

    /// <summary>Whether a hand taps at once what is to be chosen, and not only for who waits.</summary>
    bool isPointing;

    /// <summary>Brings back the background that was chosen last, once there is one.</summary>
    public Action? Keep { get; set; }

    /// <summary>What can be pressed on the first page once a background is chosen.</summary>
    IEnumerable<Node> Others => Samples.Parent!.Children.Where(item => item != Samples && item.GetInChildren<Button>());

    /// <summary>Whether a finger came down just now, and on no button.</summary>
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
        if (!Samples.IsShown) Keep?.Invoke(); // The game has left its first page by itself.
    }

    protected override void OnDisable()
    {
        Samples.Hide();
        foreach (var other in Others) other.Show();
        Samples.Parent!.Get<Layout>()?.Arrange(); // so that a wide card has its place from its first frame on
        ReopenButton.Show();
    }

    protected override bool OnBack()
    {
        Keep?.Invoke();
        return Keep != null;
    }
}
