namespace Whale.Media.VideoPlayer;

/// <summary>The episodes of a film from the web, a button for each.</summary>
public sealed class BfJishuPanel : Component
{
    public Label? titleText;
    public ScrollList? episodeButtonsContainer;
    public Button? backButton;

    protected override void OnCreate() => backButton.OnClick(GoBack);

    protected override bool OnBack()
    {
        GoBack();
        return true;
    }

    static void GoBack() => BfGameManager.Instance?.ShowZaixianPanel();

    public void ShowEpisodeSelection(BfVideoData video)
    {
        titleText.SetText(video.videoName);
        if (!episodeButtonsContainer) return;
        foreach (var old in episodeButtonsContainer.Content.Node.Children) old.Destroy();
        episodeButtonsContainer.Put(Grid(3, [.. video.episodes.Select((episode, index) =>
            BfZaixianPanel.Wide(episode.episodeName, () => BfGameManager.Instance?.ShowOnlinePlayPanel(video, index)))]));
    }
}
