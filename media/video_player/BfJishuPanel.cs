namespace Whale.Media.VideoPlayer;

/// <summary>Lists the episodes of an online film, with a button for each.</summary>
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
        foreach (var old in episodeButtonsContainer.Content.Node.Children) old.Destroy();
        episodeButtonsContainer.Put(Grid(3, [.. video.episodes.Select((episode, index) =>
            BfZaixianPanel.Wide(episode.episodeName, () => manager.ShowOnlinePlayPanel(video, index)))]));
    }
}
