namespace Whale.Media.VideoPlayer;

/// <summary>A row in the history of films, with buttons that play the film or remove it from the history.</summary>
public sealed class BfHistoryItem : Component
{
    public const float Width = 1480;
    public const float Height = 148;

    /// <summary>Distance between two rows.</summary>
    public const float Gap = 16;

    /// <summary>Space above the first row and below the last one. The question mark on the delete button needs it.</summary>
    public const float ListPadding = 52;

    /// <summary>Names with more characters than this are shortened.</summary>
    const int MaxNameLength = 25;

    public required VideoHistory historyData { get; init; }
    public required BfSelectPanel selectPanel { get; init; }
    public required Button playButton { get; init; }
    public required Button deleteButton { get; init; }
    public required RoundedPanel background { get; init; }

    /// <summary>Creates a row for a film in the history.</summary>
    public static Node Create(VideoHistory history, BfSelectPanel panel)
    {
        var playButton = Button(Icons.Play, Theme.Green);
        var deleteButton = Button(Icons.Cross, Theme.Grey).WithConfirmation();
        var name = Text(Shorten(history.videoName));
        var dateAndTime = Note(history.playTime); // When the film was played, such as "2026-01-02 03:04".
        var texts = Column(name, dateAndTime).Sized(1080, 110);
        texts.Get<Layout>()!.Gap = new(8);
        var row = Row(playButton, texts, deleteButton);
        row.Get<Layout>()!.Padding = new(20, 12);
        var background = row.Add(new RoundedPanel { Color = panel.normalColor });
        row.Add(new BfHistoryItem
        {
            historyData = history,
            selectPanel = panel,
            playButton = playButton,
            deleteButton = deleteButton,
            background = background,
        });
        return row;
    }

    public static string Shorten(string name) => name.Truncate(MaxNameLength, ellipsis: "...");

    protected override void OnCreate()
    {
        playButton.OnClick(OnPlayButtonClick);
        deleteButton.OnClick(OnDeleteButtonClick);
    }

    public void ResetToNormalColor() => background.Color = selectPanel.normalColor;

    void OnPlayButtonClick()
    {
        selectPanel.PlayHistoryVideo(historyData.videoPath);
        background.Color = selectPanel.selectedColor;
    }

    void OnDeleteButtonClick()
    {
        selectPanel.manager.historyManager.RemoveHistory(historyData.videoPath);
        selectPanel.RefreshHistoryList();
    }
}
