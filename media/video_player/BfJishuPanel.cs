namespace Whale.Media.VideoPlayer;

/// <summary>Shows a button for each episode of an online series.</summary>
public sealed class BfJishuPanel : Component
{
    public BfGameManager manager;
    public Label titleText;
    public ScrollList episodeButtonsContainer;
    public Button backButton;

    protected override void OnCreate() => backButton.OnClick(Node.Close);

    public void ShowEpisodeSelection(BfVideoData video)
    {
        titleText.Text = video.videoName;
        foreach (var oldButton in episodeButtonsContainer.Content.Node.Children) oldButton.Destroy();
        var buttons = video.episodes.Select((episode, index) =>
            BfZaixianPanel.WideButton(episode.episodeName, () => manager.ShowOnlinePlayPanel(video, index)));
        episodeButtonsContainer.AddElement(Grid(3, [.. buttons]));
    }
}
