namespace Whale.Engine;

/// <summary>
/// A kind of thing that a game makes while it runs. The given method builds one; its components are created when it is whole,
/// before <see cref="Instantiate(Node, Vector3)"/> returns, and start before their first update, when the maker has set their values.
/// </summary>
public sealed class Template(string name, Action<Node> build)
{
    Node? sample;

    public string Name => name;

    /// <summary>Makes one at a place in the parent's units.</summary>
    public Node Instantiate(Node parent, Vector3 position = default)
    {
        var node = InstantiateHidden(parent, position);
        node.Show();
        return node;
    }

    /// <summary>Makes one that sleeps until it is shown, to set it up first.</summary>
    public Node InstantiateHidden(Node parent, Vector3 position = default)
    {
        var node = new Node(parent.World, name) { IsActive = false };
        node.SetParent(parent, keepPosition: false);
        build(node);
        node.LocalPosition = position;
        return node;
    }

    /// <summary>One to read from, such as its size. It never runs, and no look-up finds it.</summary>
    public Node Sample(World world)
    {
        var node = sample;
        if (node && node.World == world) return node;
        node = new Node(world, name);
        build(node);
        // Another world may have asked in the meantime.
        return sample = node;
    }
}
