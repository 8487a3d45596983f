namespace Whale.Engine;

/// <summary>
/// A prefab: creates nodes of one kind during the game. The components of a new node start after <see cref="Instantiate(Node, Vector3)"/>
/// has returned, so that the caller can set their values first.
/// </summary>
public sealed class Template(string name, Action<Node> build)
{
    /// <summary>The node that <see cref="CreateOutsideScene"/> has created last. It belongs to one world only.</summary>
    Node? sample;

    public string Name => name;

    /// <summary>Creates a node at a position relative to its parent.</summary>
    public Node Instantiate(Node parent, Vector3 localPosition = default)
    {
        var node = InstantiateHidden(parent, localPosition);
        node.Show();
        return node;
    }

    /// <summary>Creates a hidden node. Set it up, then show it.</summary>
    public Node InstantiateHidden(Node parent, Vector3 localPosition = default)
    {
        var node = new Node(parent.World, name) { IsActive = false };
        node.SetParent(parent, keepPosition: false);
        build(node);
        node.LocalPosition = localPosition;
        return node;
    }

    /// <summary>Returns a node that isn't part of the scene. Use it to read values of the template, such as its size.</summary>
    public Node CreateOutsideScene(World world)
    {
        // Tests run several worlds at the same time, and a static template belongs to all of them. So another thread may replace the sample
        // at any time, and the field is read only once.
        var lastSample = sample;
        if (lastSample && lastSample.World == world) return lastSample;

        var newSample = new Node(world, name);
        build(newSample);
        sample = newSample;
        return newSample;
    }
}
