namespace Whale.Kit;

/// <summary>
/// Holds the pages of a game and the history of opened pages. Going back returns to the previous page, and from the first page it leaves
/// the game. A popup leaves the page beneath it visible.
/// </summary>
public sealed class Pages : Component
{
    readonly List<(Node Page, Action? Back)> history = [];

    /// <summary>
    /// Whether panels slide in: from the right when they open, and from the left when the player goes back to them. By default, they only
    /// fade in.
    /// </summary>
    public bool HasSwipes { get; set; }

    /// <summary>Raised when another page has opened.</summary>
    internal Signal PageChanged { get; } = new();

    /// <summary>Whether the first page is open.</summary>
    public bool IsAtStart => history.Count == 1;

    internal static Pages Of(Node page) => page.GetInParents<Pages>()
        ?? throw new InvalidOperationException($"The page \"{page}\" isn't one of the scene's pages. Pass it to Pages(...) when you build the scene.");

    /// <summary>Returns the page that contains a node.</summary>
    internal static Node PageOf(Node node)
    {
        while (!node.Parent!.Get<Pages>()) node = node.Parent!;
        return node;
    }

    internal bool IsInHistory(Node page) => history.Exists(step => step.Page == page);

    internal bool IsOpen(Node page) => history[^1].Page == page;

    /// <summary>Opens a page, or goes back to the page if it is already in the history.</summary>
    internal void Open(Node page, Action? back)
    {
        var index = history.FindIndex(step => step.Page == page);
        if (index >= 0)
        {
            back ??= history[index].Back;
            history.RemoveRange(index, history.Count - index);
        }
        var isBack = index >= 0;
        history.Add((page, back));
        ShowLastPage(isBack);
    }

    /// <summary>Closes a page and returns to the previous one. Closing the first page leaves the game.</summary>
    internal void Close(Node page)
    {
        var index = history.FindIndex(step => step.Page == page);
        if (index < 0) return;
        if (index == 0)
        {
            World.LeaveGame();
            return;
        }

        history.RemoveRange(index, history.Count - index);
        ShowLastPage(isBack: true);
    }

    /// <summary>Shows the last page of the history. If it is a popup, the page beneath it stays visible.</summary>
    /// <param name="isBack">Whether the player goes back to this page.</param>
    void ShowLastPage(bool isBack)
    {
        var openPage = history[^1].Page;
        // The open page itself, or the page beneath it if it is a popup.
        var lastFullPage = history.FindLast(step => !IsPopup(step.Page)).Page;
        // Panels and popups have an Entrance. A page without one shows the game itself.
        var entrance = openPage.Get<Entrance>();
        if (!entrance) RemoveConfetti();
        foreach (var page in Node.Children) page.IsActive = page == openPage || page == lastFullPage;
        PageChanged.Raise();
        if (!entrance) return;
        entrance.PlaceCard();
        var hasSceneJustOpened = history.Count == 1 && !isBack;
        var isSwipe = HasSwipes && !IsPopup(openPage) && !hasSceneJustOpened;
        if (isSwipe) entrance.SlideIn(from: isBack ? -1 : 1);
    }

    static bool IsPopup(Node page) => page.Get<Dimmer>() != null; // Only Widgets.Popup adds a Dimmer.

    /// <summary>Removes the confetti of the last win, so that it doesn't fall over a new round.</summary>
    void RemoveConfetti()
    {
        foreach (var confetti in World.FindAll<Confetti>()) confetti.FadeOut();
    }

    /// <summary>Opens the first page immediately, so that no component of the other pages starts.</summary>
    protected override void OnCreate()
    {
        // The scene may have opened another page already.
        if (history.Count == 0) Open(Node.Children[0], back: null);
    }

    protected override bool OnBack()
    {
        var (page, back) = history[^1];
        if (back != null) back();
        else if (history.Count > 1) Close(page);
        else return false; // On the first page, the app handles the back key.
        return true;
    }
}
