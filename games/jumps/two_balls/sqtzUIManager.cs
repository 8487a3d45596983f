namespace Whale.Jumps.TwoBalls;

/// <summary>The game's pages, and the buttons that begin a run.</summary>
public sealed class sqtzUIManager : Component
{
    public Node startPanel, gamePanel, overPanel, characterSelectionUI, soundPage;
    public Button playBtn, restartBtn;
}
