namespace Whale.Engine;

/// <summary>Fades or disables everything on its node and the node's children. If a node has several groups, all of them apply.</summary>
public sealed class FadeGroup : Component
{
    /// <summary>Multiplies the opacity of everything in the group.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Whether the buttons, sliders and other controls of the group can be used.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>Whether the pointer can touch the group. If not, it touches what is behind the group.</summary>
    public bool ReceivesPointer { get; set; } = true;
}
