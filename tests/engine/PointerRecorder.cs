namespace Whale.Tests.Engine;

/// <summary>Adds UI elements and objects to a scene, and records which of their pointer hooks are called.</summary>
sealed class PointerRecorder
{
    /// <summary>The calls in their order. Each is the name of the node and of the hook, such as "card press".</summary>
    public List<string> Calls { get; } = [];

    /// <summary>Names of the nodes that were clicked.</summary>
    public IEnumerable<string> ClickedNodes => NodesWith("click");

    /// <summary>Returns the names of the nodes of which this hook was called.</summary>
    public IEnumerable<string> NodesWith(string hook)
    {
        var ending = $" {hook}";
        return Calls.Where(call => call.EndsWith(ending)).Select(call => call[..^ending.Length]);
    }

    /// <summary>Adds a UI element that is 100 points wide and high.</summary>
    /// <param name="x">Distance to the right of its parent's centre.</param>
    public Node AddElement(Node parent, string name, float x = 0)
    {
        var box = new Box { Offset = new(x, 0) };
        return parent.AddChild(name).Add(box).Node.Add(new HookRecorder(Calls)).Node;
    }

    /// <summary>Adds an object with a collider to the world.</summary>
    public Node AddObject(Node parent, string name) =>
        parent.AddChild(name).Add<CircleCollider>().Node.Add(new HookRecorder(Calls)).Node;

    sealed class HookRecorder(List<string> calls) : Component
    {
        protected override void OnPointerEnter() => calls.Add($"{Node} enter");
        protected override void OnPointerLeave() => calls.Add($"{Node} leave");
        protected override void OnPointerPress() => calls.Add($"{Node} press");
        protected override void OnPointerRelease() => calls.Add($"{Node} release");
        protected override void OnPointerClick() => calls.Add($"{Node} click");
    }
}
