using System.Numerics;

namespace Whale.Engine;

/// <summary>Things of one kind that come and go often: what is put back sleeps until it is taken again.</summary>
public sealed class Pool(Template template, Node parent)
{
    readonly Queue<Node> sleeping = [];

    /// <summary>Makes some before they are needed.</summary>
    public void Fill(int count)
    {
        while (count-- > 0) sleeping.Enqueue(template.MakeHidden(parent));
    }

    public Node Take(Vector3 at)
    {
        while (sleeping.TryDequeue(out var node))
        {
            if (!node) continue;
            node.LocalPosition = at;
            node.Show();
            return node;
        }
        return template.Make(parent, at);
    }

    public void PutBack(Node node)
    {
        node.Hide();
        sleeping.Enqueue(node);
    }
}
