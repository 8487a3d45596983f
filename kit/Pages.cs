namespace Whale.Kit;

/// <summary>Holds the pages of a game, of which one is open: the first at the beginning. A popup leaves open what it lies over.</summary>
public sealed class Pages : Component
{
    Node? open, beneath;
    Action? back;

    internal void Open(Node page, Action? goBack)
    {
        (open, back) = (page, goBack);
        if (page.Get<Veil>() == null) beneath = page;
        if (page.Get<Entrance>() == null) EndParty();
        foreach (var one in Node.Children) one.IsActive = one == open || one == beneath;
    }

    /// <summary>Confetti may go on falling over cards, but not over a new round.</summary>
    void EndParty()
    {
        foreach (var confetti in World.FindAll<Confetti>()) confetti.End();
    }

    protected override void OnStart()
    {
        if (!open) Open(Node.Children[0], null);
    }

    protected override bool OnBack()
    {
        if (back == null) return false;
        back();
        return true;
    }
}
