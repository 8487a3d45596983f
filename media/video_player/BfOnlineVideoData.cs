using System.Net;
using System.Text.RegularExpressions;

namespace Whale.Media.VideoPlayer;

/// <summary>The catalogue of online films, and of the websites that the app may open. Parents edit it as a text file.</summary>
public sealed partial class BfOnlineVideoData
{
    const string FileName = "在线视频.txt";

    /// <summary>Maximum number of parts in a line. Further bars belong to the last part, because a URL may contain some.</summary>
    const int MaxParts = 5;

    const string Explanation = $"""
        # 在线视频列表：每行一条，各部分用 | 隔开。以 # 开头的行只是说明。
        #
        # 一、先写可以打开的网站（只打开 https 网页，没写在这里的网站都不会打开）：
        #   网站 | 域名 | 要加在网址后面的参数 | 要隐藏的弹幕层 | 要关掉的弹幕开关
        # 例如：
        #   网站 | player.example.com | autoplay=1 quality=80 | .danmaku-layer | .danmaku-switch:not(.off)
        # 域名是网址里 https:// 和下一个 / 之间的部分。后面三部分可以不写。
        #
        # 二、再写视频，一集一行：
        #   视频 | 分类 | 片名 | 集名 | 网址，或者网站给的嵌入代码 <iframe ...>
        # 例如：
        #   {VideoExample}

        """;

    public const string SiteExample = "网站 | player.example.com";
    public const string VideoExample = "视频 | 动画片 | 小鲸鱼 | 第 1 集 | https://player.example.com/embed/1";

    public List<OnlineSite> sites { get; } = [];
    public BfVideoData[] videos { get; }

    /// <summary>Lines of the catalogue that can't be parsed, with their line numbers, so that parents can correct them.</summary>
    public List<string> unreadableLines { get; } = [];

    /// <param name="lines">Lines of the catalogue's file.</param>
    public BfOnlineVideoData(IEnumerable<string> lines)
    {
        var episodes = new List<(string Category, string Video, BfEpisodeData Episode)>();
        foreach (var (index, line) in lines.Index())
        {
            var isComment = line.TrimStart().StartsWith('#');
            if (isComment || string.IsNullOrWhiteSpace(line)) continue;

            // With a Chinese keyboard, parents may type the wide bar.
            var parts = line.Replace('｜', '|').Split('|', MaxParts, StringSplitOptions.TrimEntries);
            switch (parts)
            {
                case ["网站", var host, .. var settings] when Uri.CheckHostName(host) != UriHostNameType.Unknown:
                    sites.Add(CreateSite(host, settings));
                    break;
                // The category may be empty. Its films are then listed without a heading.
                case ["视频", var category, not "" and var video, not "" and var episode, not "" and var embedCode]:
                    episodes.Add((category, video, new(episode, embedCode)));
                    break;
                default:
                    unreadableLines.Add($"第 {index + 1} 行：{line.Trim()}");
                    break;
            }
        }
        var episodesByVideo = episodes.GroupBy(entry => (entry.Category, entry.Video), entry => entry.Episode);
        videos = [.. episodesByVideo.Select(group => new BfVideoData(group.Key.Category, group.Key.Video, [.. group]))];
    }

    /// <param name="settings">Up to three settings: URL parameters, elements to hide, and switches to click.</param>
    static OnlineSite CreateSite(string host, string[] settings)
    {
        var parameters = settings.ElementAtOrDefault(0) ?? "";
        var hiddenElements = settings.ElementAtOrDefault(1) ?? "";
        var switchesToClick = settings.ElementAtOrDefault(2) ?? "";
        return new(host, parameters.Split(' ', StringSplitOptions.RemoveEmptyEntries), hiddenElements, switchesToClick);
    }

    public static string PathIn(string folder) => Path.Combine(folder, FileName);

    /// <summary>Reads the catalogue in this folder. If there is none, returns an empty one.</summary>
    public static BfOnlineVideoData Read(string folder)
    {
        var file = PathIn(folder);
        return new(File.Exists(file) ? File.ReadLines(file) : []);
    }

    /// <summary>If the catalogue's file doesn't exist yet, creates it with instructions for the parents.</summary>
    public static void Prepare(string folder)
    {
        var file = PathIn(folder);
        if (File.Exists(file)) return;
        Directory.CreateDirectory(folder);
        File.WriteAllText(file, Explanation);
    }

    /// <summary>Returns the site to which an address belongs, or null if the address may not be opened.</summary>
    public OnlineSite? SiteOf(Uri address) =>
        address.Scheme == Uri.UriSchemeHttps ? sites.Find(site => site.Has(address)) : null;

    /// <summary>Returns the URL in an embed code, or null if there is none. <see cref="SiteOf"/> tells whether it may be opened.</summary>
    public static Uri? ExtractLoadableUrl(string embedCode)
    {
        var iframe = IframeElement().Match(embedCode);
        var encodedUrl = iframe.Success ? SourceOf(iframe.Groups["attributes"].Value) : embedCode;
        var url = WebUtility.HtmlDecode(encodedUrl.Trim());
        if (url.StartsWith("//", StringComparison.Ordinal)) url = "https:" + url;
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address)) return null;
        // Some sites still give out addresses with http, but they also answer to https. Pages on this computer have no certificate.
        var isUnencrypted = address.Scheme == Uri.UriSchemeHttp && !address.IsLoopback;
        return isUnencrypted ? new UriBuilder(address) { Scheme = Uri.UriSchemeHttps, Port = -1 }.Uri : address;
    }

    /// <summary>Returns the value of the attribute "src", or an empty string if there is none.</summary>
    static string SourceOf(string attributes)
    {
        var source = Attribute().Matches(attributes)
            .FirstOrDefault(attribute => attribute.Groups["name"].Value.Equals("src", StringComparison.OrdinalIgnoreCase));
        return source?.Groups["value"].Value ?? "";
    }

    /// <summary>
    /// Matches everything after "&lt;iframe". The tag's end doesn't matter, because only the first attribute "src" is read.
    /// </summary>
    [GeneratedRegex(@"<iframe\s(?<attributes>.*)", RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex IframeElement();

    /// <summary>
    /// Matches an HTML attribute, whose value is in double quotes, in single quotes or without quotes. The lookbehind lets a name begin
    /// only after a separator. This prevents quadratic backtracking, which would take minutes on a long line.
    /// </summary>
    [GeneratedRegex("""(?<=^|[\s=>"'/])(?<name>[^\s=>"'/]+)\s*=\s*("(?<value>[^"]*)"|'(?<value>[^']*)'|(?<value>[^\s>"']+))""")]
    private static partial Regex Attribute();
}
