namespace Whale.Engine;

/// <summary>Fades all that is on its node and below it, and switches it off for the player's touches. Of several on a node each does.</summary>
public sealed class Group : Component
{
    /// <summary>Multiplies the opacity of all that the group draws.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Whether its buttons, sliders and so on can be used.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>Whether the pointer meets the group's things; otherwise it meets what lies beneath.</summary>
    public bool BlocksPointer { get; set; } = true;
}
