namespace Whale.Kit;

/// <summary>
/// Points the guide hand at the start button of a panel with a <see cref="Demo"/> after a tap that has missed all buttons. Small children
/// take the demo for the game, and tap what moves in it.
/// </summary>
sealed class StartGuide : Component
{
    /// <summary>The button that begins the game. Null until the child has missed it.</summary>
    Button? missedButton;

    protected override void OnEnable() => missedButton = null;

    /// <summary>Called only if the tap has missed all buttons of the panel, because they handle their own taps.</summary>
    protected override void OnPointerPress()
    {
        var hasDemo = Node.GetInChildren<Demo>() != null;
        if (hasDemo) missedButton = Widgets.FindButton(Node, Icons.Play);
    }

    protected override void OnUpdate()
    {
        // The button is hidden while the child chooses a background, which counts as covered, too.
        if (missedButton && !World.UI.IsCovered(missedButton.Node)) missedButton.ShowGuideHand();
    }
}
