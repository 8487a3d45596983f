using System.Net;
using System.Text.RegularExpressions;

namespace Whale.Media.VideoPlayer;

/// <summary>What can be watched on the web, and which sites may be opened for it. It is a text file that parents write.</summary>
public sealed partial class BfOnlineVideoData
{
    const string FileName = "在线视频.txt";

    const string Explanation = $"""
        # 在线视频目录：每行一条，各部分用 | 隔开。以 # 开头的行只是说明。
        #
        # 一、先写可以打开的网站（只打开 https 网页，没写在这里的网站都不会打开）：
        #   网站 | 主机名 | 要加在网址后面的参数 | 要隐藏的弹幕层 | 要关掉的弹幕开关
        # 例如：
        #   网站 | player.example.com | autoplay=1 quality=80 | .danmaku-layer | .danmaku-switch:not(.off)
        # 后面三部分可以不写。
        #
        # 二、再写视频，一集一行：
        #   视频 | 分类 | 片名 | 集名 | 网址，或者网站给的嵌入代码 <iframe ...>
        # 例如：
        #   {VideoExample}

        """;

    public const string SiteExample = "网站 | player.example.com";
    public const string VideoExample = "视频 | 动画片 | 小鲸鱼 | 第 1 集 | https://player.example.com/embed/1";

    public BfOnlineVideoData(IEnumerable<string> lines)
    {
        var entries = lines.Select(line => line.Split('|', 5, StringSplitOptions.TrimEntries)).ToArray();
        sites = [.. entries.Where(entry => entry is ["网站", not "", ..]).Select(entry => new OnlineSite(
            entry[1], Part(entry, 2).Split(' ', StringSplitOptions.RemoveEmptyEntries), Part(entry, 3), Part(entry, 4)))];
        videos = [.. entries.Where(entry => entry is ["视频", _, _, _, not ""])
            .GroupBy(entry => (Category: entry[1], Video: entry[2]), entry => new BfEpisodeData(entry[3], entry[4]))
            .Select(video => new BfVideoData(video.Key.Category, video.Key.Video, [.. video]))];

        static string Part(string[] entry, int index) => index < entry.Length ? entry[index] : "";
    }

    public OnlineSite[] sites { get; }
    public BfVideoData[] videos { get; }

    public static string PathIn(string folder) => Path.Combine(folder, FileName);

    /// <summary>Reads the file. Where there is none, it is written with an explanation of how to fill it.</summary>
    public static BfOnlineVideoData Read(string folder)
    {
        var path = PathIn(folder);
        if (!File.Exists(path))
        {
            Directory.CreateDirectory(folder);
            File.WriteAllText(path, Explanation);
        }
        return new(File.ReadLines(path));
    }

    /// <summary>The site to which a page belongs, if it may be opened at all.</summary>
    public OnlineSite? SiteOf(Uri address) =>
        address.Scheme == Uri.UriSchemeHttps ? sites.FirstOrDefault(site => site.Has(address)) : null;

    /// <summary>The address that an embed code stands for, if it has one.</summary>
    public static Uri? ExtractLoadableUrl(string embedCode)
    {
        var address = embedCode;
        if (Frame().Match(embedCode) is { Success: true } frame)
            address = Attribute().Matches(frame.Groups["attributes"].Value)
                .FirstOrDefault(attribute => attribute.Groups["name"].Value.Equals("src", StringComparison.OrdinalIgnoreCase))?
                .Groups["value"].Value ?? "";
        address = WebUtility.HtmlDecode(address.Trim());
        if (address.StartsWith("//", StringComparison.Ordinal)) address = "https:" + address;
        return Uri.TryCreate(address, UriKind.Absolute, out var found) ? found : null;
    }

    [GeneratedRegex(@"<iframe\s(?<attributes>.*)", RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex Frame();

    [GeneratedRegex("""(?<name>[^\s=>"'/]+)\s*=\s*("(?<value>[^"]*)"|'(?<value>[^']*)'|(?<value>[^\s>"']+))""")]
    private static partial Regex Attribute();
}
