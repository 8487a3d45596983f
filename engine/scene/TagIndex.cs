namespace Whale.Engine;

/// <summary>The living nodes by tag, hidden ones included, in the order in which they got it.</summary>
sealed class TagIndex
{
    readonly Dictionary<string, List<Node>> nodes = [];

    public IReadOnlyList<Node> this[string tag] => nodes.TryGetValue(tag, out var found) ? found : [];

    public void Change(Node node, string from, string to)
    {
        if (from != "" && nodes.TryGetValue(from, out var old)) old.Remove(node);
        if (to == "") return;
        if (!nodes.TryGetValue(to, out var list)) nodes[to] = list = [];
        list.Add(node);
    }
}
