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
        foreach (var item in list.Content.Node.Children) item.Destroy();
        manager.ReadOnlineVideos(isAskedFor: true);
        if (manager.onlineVideos.videos.Length == 0) list.AddElement(HowToFill());
        if (manager.onlineVideos.unreadLines is [_, ..] unread)
            list.AddElement(Column([Text("视频列表里有读不懂的行，请爸爸妈妈看一看："), .. unread.Select(line => Dark(BfHistoryItem.Shorten(line)))]));
        foreach (var category in manager.onlineVideos.videos.GroupBy(video => video.categoryName))
        {
            list.AddElement(Text(category.Key));
            list.AddElement(Grid(3, [.. category.Select(video => Wide(video.videoName, () => manager.ShowJishuPanel(video)))]));
        }
    }

    internal static Button Wide(string text, Action click) =>
        Button(BfHistoryItem.Shorten(text), Theme.Teal, click).InList(440);

    Node HowToFill()
    {
        var lines = Column(
            Text("视频列表里还没有视频"),
            Note("请爸爸妈妈打开这个文件，写上想看的视频："),
            Dark(BfOnlineVideoData.PathIn(World.Folder)),
            Note("先写网站，再每行写一集，像这样："),
            Dark(BfOnlineVideoData.SiteExample),
            Dark(BfOnlineVideoData.VideoExample));
        lines.Get<Layout>()!.Gap = new(22);
        return lines;
    }

    static Label Dark(string text)
    {
        var label = Note(text);
        label.Tint = Theme.Ink;
        return label;
    }
}
