using System.Diagnostics;
using Whale.Media.VideoPlayer;

namespace Whale.Tests.Media;

/// <summary>Tests the list in which parents enter online films, and the sites that may be opened.</summary>
public class OnlineCatalogueTests
{
    // ---- Addresses ----

    /// <summary>A list with two sites. The addresses of the first one get two parameters.</summary>
    static readonly BfOnlineVideoData Catalogue = new(["网站 | a.example | autoplay=1 quality=80", "网站 | b.example"]);

    /// <summary>The sound is always turned on. The site's other parameters are added only if the address doesn't have them.</summary>
    [Theory]
    [InlineData("https://a.example/1?muted=1", "https://a.example/1?muted=0&autoplay=1&quality=80")]
    [InlineData("https://b.example/1?muted=1", "https://b.example/1?muted=0")]
    [InlineData("//www.a.example/1?autoplay=0", "https://www.a.example/1?autoplay=0&quality=80")]
    [InlineData("http://b.example/1", "https://b.example/1")]
    public void An_address_gets_the_parameters_of_its_site(string address, string expected) => Assert.Equal(expected, OpenedAddress(address));

    [Fact]
    public void Parents_can_enter_the_embed_code_of_a_film_instead_of_its_address()
    {
        const string embedCode = "<iframe src=https://a.example/1 width=1>";
        Assert.Equal("https://a.example/1?autoplay=1&quality=80", OpenedAddress(embedCode));
    }

    [Fact]
    public void Only_the_source_of_an_embed_code_is_its_address()
    {
        // Two other attributes look like the source. The "&" in the source is escaped.
        const string embedCode = "<iframe data-src=\"https://b.example\" title='a src=x' SRC='https://a.example/1?x=1&amp;y=2'>";
        Assert.Equal("https://a.example/1?x=1&y=2&autoplay=1&quality=80", OpenedAddress(embedCode));
    }

    [Theory]
    [InlineData("https://nota.example/1", "another host with the same ending")]
    [InlineData("https://a.example@evil.example/1", "the listed host is only a user name")]
    [InlineData("<iframe width=1>", "embed code without an address")]
    [InlineData("file:///etc/passwd", "file on this computer")]
    public void Other_pages_are_refused(string page, string fault) => Assert.True(OpenedAddress(page) == null, fault);

    [Fact]
    public void A_film_cant_lead_to_a_page_without_encryption() => Assert.Null(Catalogue.SiteOf(new("http://a.example/1")));

    /// <summary>Returns the address that the app opens for a film, or null if it refuses the page.</summary>
    static string? OpenedAddress(string embedCode)
    {
        if (BfOnlineVideoData.ExtractLoadableUrl(embedCode) is not { } page) return null;
        return Catalogue.SiteOf(page)?.AddParametersTo(page).AbsoluteUri;
    }

    [Fact]
    public void A_long_embed_code_is_parsed_quickly()
    {
        var embedCode = "<iframe " + new string('a', 50_000);
        var clock = Stopwatch.StartNew();
        Assert.Null(BfOnlineVideoData.ExtractLoadableUrl(embedCode));
        Assert.True(clock.Elapsed.TotalSeconds < 3, $"Parsing the embed code took {clock.Elapsed}.");
    }

    // ---- Lines ----

    [Fact]
    public void Parents_can_type_wide_bars_with_a_Chinese_keyboard()
    {
        var catalogue = new BfOnlineVideoData(["网站｜a.example", "视频 ｜ 动画片 ｜ 小鲸鱼 ｜ 第 1 集 ｜ https://a.example/1"]);
        var episode = catalogue.videos.Single().episodes.Single();
        Assert.Equal("https://a.example/1", episode.embedCode);
        Assert.NotNull(catalogue.SiteOf(new("https://a.example/1")));
    }

    [Fact]
    public void Unreadable_lines_are_reported_with_their_numbers()
    {
        var catalogue = new BfOnlineVideoData(
        [
            "# 说明", // a comment
            "",
            "网站 | a.example",
            "视频 | 小鲸鱼 | 第 2 集", // without category and address
            "网站 | https://a.example/", // an address instead of a host name
        ]);
        Assert.Equal(["第 4 行：视频 | 小鲸鱼 | 第 2 集", "第 5 行：网站 | https://a.example/"], catalogue.unreadableLines);
    }
}
