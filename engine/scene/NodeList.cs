using System.Collections;

namespace Whale.Engine;

/// <summary>A list of nodes that skips destroyed ones. They are only removed at the end of the frame.</summary>
public sealed class NodeList : IReadOnlyCollection<Node>
{
    readonly List<Node> nodes;

    internal NodeList(List<Node> nodes) => this.nodes = nodes;

    public int Count
    {
        get
        {
            var count = 0;
            foreach (var node in nodes)
                if (!node.IsDestroyed) count++;
            return count;
        }
    }

    public Node this[int index]
    {
        get
        {
            var nodeIndex = 0;
            foreach (var node in this)
            {
                if (nodeIndex == index) return node;
                nodeIndex++;
            }
            throw new ArgumentOutOfRangeException(nameof(index));
        }
    }

    public int IndexOf(Node wanted)
    {
        var index = 0;
        foreach (var node in this)
        {
            if (node == wanted) return index;
            index++;
        }
        return -1;
    }

    public Enumerator GetEnumerator() => new(nodes);
    IEnumerator<Node> IEnumerable<Node>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Enumerates by index, so that nodes can be added during the loop.</summary>
    public struct Enumerator(List<Node> nodes) : IEnumerator<Node>
    {
        int index = -1;

        public readonly Node Current => nodes[index];
        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            index++;
            while (index < nodes.Count && nodes[index].IsDestroyed) index++;
            return index < nodes.Count;
        }

        public void Reset() => index = -1;
        public readonly void Dispose() { }
    }
}
