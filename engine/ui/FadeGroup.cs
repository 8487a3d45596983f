namespace Whale.Engine;

/// <summary>Fades or disables everything on its node and the node's children. If a node has several groups, all of them apply.</summary>
public sealed class FadeGroup : Component
{
    /// <summary>Multiplies the opacity of everything in the group.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>
    /// Whether the player can use the controls and objects of the group. If not, they ignore taps and drags, but still cover what is behind
    /// them.
    /// </summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>Whether the pointer can touch the group. If not, it touches what is behind the group.</summary>
    public bool ReceivesPointer { get; set; } = true;

    /// <summary>Returns whether a node belongs to a group that the player can't use.</summary>
    internal static bool IsDisabled(Node node)
    {
        for (var ancestor = node; ancestor; ancestor = ancestor.Parent)
        {
            if (ancestor.Has<FadeGroup>(static group => !group.IsInteractable)) return true;
        }
        return false;
    }
}
