namespace Whale.Kit;

/// <summary>
/// Holds the pages of a game and knows the way to the open one, which begins with the first. Whoever goes back, goes it back page by
/// page, and out of the game from the first. A popup leaves open what it lies over.
/// </summary>
public sealed class Pages : Component
{
    readonly List<(Node Page, Action? Back)> way = [];

    /// <summary>Another page is open.</summary>
    internal Signal Turned { get; } = new();

    /// <summary>Whether the first page is open.</summary>
    public bool IsAtStart => way.Count == 1;

    internal static Pages Of(Node page) => page.GetAbove<Pages>()
        ?? throw new InvalidOperationException($"The page \"{page}\" has to be among those that the scene gives to Pages(...).");

    /// <summary>The page on which a thing lies.</summary>
    internal static Node PageOf(Node thing)
    {
        while (!thing.Parent!.Get<Pages>()) thing = thing.Parent!;
        return thing;
    }

    internal bool IsOnWay(Node page) => way.Exists(step => step.Page == page);

    internal bool IsOpen(Node page) => way[^1].Page == page;

    /// <summary>A page that is on the way already is gone back to.</summary>
    internal void Open(Node page, Action? back)
    {
        var index = way.FindIndex(step => step.Page == page);
        if (index >= 0)
        {
            back ??= way[index].Back;
            way.RemoveRange(index, way.Count - index);
        }
        way.Add((page, back));
        Show();
    }

    /// <summary>Leads back from a page to the one before it.</summary>
    internal void Close(Node page)
    {
        var index = way.FindIndex(step => step.Page == page);
        if (index < 0) return;
        if (index == 0) World.Leave();
        else
        {
            way.RemoveRange(index, way.Count - index);
            Show();
        }
    }

    void Show()
    {
        var open = way[^1].Page;
        var beneath = way.FindLast(step => step.Page.Get<Veil>() == null).Page;
        if (open.Get<Entrance>() == null) EndParty();
        foreach (var one in Node.Children) one.IsActive = one == open || one == beneath;
        Turned.Raise();
    }

    /// <summary>Confetti may go on falling over cards, but not over a new round.</summary>
    void EndParty()
    {
        foreach (var confetti in World.FindAll<Confetti>()) confetti.End();
    }

    /// <summary>Before any other page is shown, so that nothing of it runs.</summary>
    protected override void OnCreate()
    {
        if (way.Count == 0) Open(Node.Children[0], null);
    }

    protected override bool OnBack()
    {
        var (page, back) = way[^1];
        if (back != null) back();
        else if (way.Count > 1) Close(page);
        else return false;
        return true;
    }
}
