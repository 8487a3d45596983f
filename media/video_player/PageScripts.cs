using System.Text.Json;

namespace Whale.Media.VideoPlayer;

/// <summary>What is done to a page so that its film begins by itself, is heard and can be seen.</summary>
static class PageScripts
{
    /// <summary>Tries for twelve seconds, since films come late and sites turn their sound off again.</summary>
    public const string PlayAloud = """
        if (!window.__bfAutoPlayTimer) {
            let count = 0;
            window.__bfAutoPlayTimer = setInterval(() => {
                if (++count > 15) {
                    clearInterval(window.__bfAutoPlayTimer);
                    window.__bfAutoPlayTimer = null;
                    return;
                }
                for (const video of document.querySelectorAll('video')) {
                    video.muted = false;
                    video.volume = 1;
                    if (video.paused && !video.ended) video.play().catch(() => {});
                }
            }, 800);
        }
        """;

    public const string Pause = "for (const video of document.querySelectorAll('video')) video.pause();";
    public const string Resume = "for (const video of document.querySelectorAll('video')) video.play();";

    /// <summary>Hides the comments that fly over the film.</summary>
    public static string HideComments(OnlineSite site) => $$"""
        for (const layer of document.querySelectorAll({{Selector(site.hidden)}})) layer.style.display = 'none';
        for (const toggle of document.querySelectorAll({{Selector(site.switchedOff)}})) toggle.click();
        """;

    /// <summary>A selector that finds nothing stands for one that wasn't given.</summary>
    static string Selector(string selector) => JsonSerializer.Serialize(selector == "" ? ":not(*)" : selector);
}
