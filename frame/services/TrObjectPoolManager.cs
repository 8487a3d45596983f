using System.Numerics;

namespace Whale.Frame;

/// <summary>What a pooled thing does when it is taken out and put back.</summary>
public interface IPoolable
{
    void OnGetFromPool();
    void OnReturnToPool();
}

/// <summary>Keeps things that come and go often, and hands them out again.</summary>
public sealed class TrObjectPoolManager : Single<TrObjectPoolManager>
{
    const int DefaultPoolSize = 10;

    readonly Dictionary<string, Pool> pools = [];

    sealed record Pool(Template Template, Node Container)
    {
        public Queue<Node> Waiting { get; } = new();

        public void Grow() => Waiting.Enqueue(Template.MakeHidden(Container));
    }

    /// <summary>Makes the first copies of a template, unless it has a pool.</summary>
    public void InitializePool(Template template, int poolSize)
    {
        if (pools.ContainsKey(template.Name)) return;
        var pool = pools[template.Name] = new Pool(template, Node.AddChild("Pool_" + template.Name));
        for (var i = 0; i < poolSize; i++) pool.Grow();
    }

    public Node GetFromPool(Template template, Vector3 position, Quaternion rotation, Node parent)
    {
        InitializePool(template, DefaultPoolSize);
        var pool = pools[template.Name];
        if (pool.Waiting.Count == 0) pool.Grow();
        var node = pool.Waiting.Dequeue();
        node.Show();
        node.SetParent(parent);
        (node.Position, node.Rotation) = (position, rotation);
        node.Get<IPoolable>()?.OnGetFromPool();
        return node;
    }

    /// <summary>Puts a thing back; one that no pool made is destroyed.</summary>
    public void ReturnToPool(Node node)
    {
        if (!pools.TryGetValue(node.Name, out var pool))
        {
            node.Destroy();
            return;
        }
        node.Get<IPoolable>()?.OnReturnToPool();
        node.Hide();
        node.SetParent(pool.Container);
        pool.Waiting.Enqueue(node);
    }
}
