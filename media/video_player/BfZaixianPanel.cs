namespace Whale.Media.VideoPlayer;

/// <summary>Lists the films of the online catalogue by category. If the catalogue is empty, explains how to fill it.</summary>
public sealed class BfZaixianPanel : Component
{
    public BfGameManager manager;
    public ScrollList list;
    public Node copyrightPanel;
    public Button backButton, copyrightButton, copyrightCloseButton;

    protected override void OnCreate()
    {
        backButton.OnClick(Node.Close);
        copyrightButton.OnClick(() => copyrightPanel.Open());
        copyrightCloseButton.OnClick(copyrightPanel.Close);
    }

    protected override void OnEnable()
    {
        foreach (var oldItem in list.Content.Node.Children) oldItem.Destroy();
        manager.ReadCatalogueFile(createsMissingFile: true);
        var catalogue = manager.onlineVideos;
        if (catalogue.videos.Length == 0) list.AddElement(Instructions());
        if (catalogue.unreadableLines.Count > 0) list.AddElement(UnreadableLines(catalogue));
        foreach (var category in catalogue.videos.GroupBy(video => video.categoryName))
        {
            list.AddElement(Text(category.Key));
            // Each button leads to the episodes of a series.
            var buttons = category.Select(video => WideButton(video.videoName, () => manager.ShowJishuPanel(video)));
            list.AddElement(Grid(3, [.. buttons]));
        }
    }

    /// <summary>Creates a button for a grid with three columns.</summary>
    internal static Button WideButton(string text, Action click) =>
        Button(BfHistoryItem.Shorten(text), Theme.Teal, click).InList(440);

    static Node UnreadableLines(BfOnlineVideoData catalogue)
    {
        var lines = catalogue.unreadableLines.Select(line => DarkNote(BfHistoryItem.Shorten(line)));
        return Column([Text("视频列表里有读不懂的行，请爸爸妈妈看一看："), .. lines]);
    }

    /// <summary>Explains to the parents how they fill the catalogue.</summary>
    Node Instructions()
    {
        var lines = Column(
            Text("视频列表里还没有视频"),
            Note("请爸爸妈妈打开这个文件，写上想看的视频："),
            DarkNote(BfOnlineVideoData.PathIn(World.Folder)),
            Note("先写网站，再每行写一集，像这样："),
            DarkNote(BfOnlineVideoData.SiteExample),
            DarkNote(BfOnlineVideoData.VideoExample));
        lines.Get<Layout>()!.Gap = new(22);
        return lines;
    }

    static Label DarkNote(string text)
    {
        var label = Note(text);
        label.Tint = Theme.Ink;
        return label;
    }
}
