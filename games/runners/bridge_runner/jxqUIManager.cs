namespace Whale.Runners.BridgeRunner;

/// <summary>The game's pages, and the buttons that begin a run.</summary>
public sealed class jxqUIManager : Component
{
    public Node startPanel, gamePanel, overPanel, soundPage;
    public Button startButton, againButton;
}
