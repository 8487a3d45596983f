using System.Text.Json;

namespace Whale.Media.VideoPlayer;

/// <summary>JavaScript that starts and unmutes the films on a web page, and hides elements that cover them.</summary>
static class PageScripts
{
    /// <summary>
    /// Starts all films on the page with sound. This is repeated for twelve seconds, because films load late and sites mute them again. A
    /// muted film fades in over three seconds, so that its sound doesn't startle the child.
    /// </summary>
    public const string PlayAloud = """
        if (!window.__bfAutoPlayTimer) {
            let attempts = 0;
            window.__bfAutoPlayTimer = setInterval(() => {
                if (window.__bfPausedFilms) return; // The app is paused.
                attempts++;
                if (attempts > 15) {
                    clearInterval(window.__bfAutoPlayTimer);
                    window.__bfAutoPlayTimer = null;
                    setTimeout(() => clearInterval(volumeTimer), 3000); // The last film may still be getting louder.
                    return;
                }
                for (const video of document.querySelectorAll('video')) {
                    if (video.muted) video.volume = 0;
                    video.muted = false;
                    if (video.paused && !video.ended) video.play().catch(() => {});
                }
            }, 800);

            const volumeTimer = setInterval(() => {
                for (const video of document.querySelectorAll('video')) video.volume = Math.min(video.volume + 0.02, 1);
            }, 60);
        }
        """;

    /// <summary>Pauses all films until <see cref="Resume"/> runs.</summary>
    public const string Pause = """
        window.__bfPausedFilms = [...document.querySelectorAll('video')].filter(video => !video.paused);
        for (const video of window.__bfPausedFilms) video.pause();
        """;

    /// <summary>Resumes the films that were playing before <see cref="Pause"/>. Those that the child had paused stay paused.</summary>
    public const string Resume = """
        for (const video of window.__bfPausedFilms ?? []) video.play().catch(() => {});
        window.__bfPausedFilms = null;
        """;

    /// <summary>Returns a script that hides the viewers' comments that scroll across the film.</summary>
    public static string HideComments(OnlineSite site) => $$"""
        for (const layer of document.querySelectorAll({{Selector(site.hiddenElements)}})) layer.style.display = 'none';
        for (const toggle of document.querySelectorAll({{Selector(site.switchesToClick)}})) toggle.click();
        """;

    /// <summary>
    /// Converts a CSS selector to a JavaScript string. An empty selector becomes one that matches nothing, because browsers reject empty
    /// selectors.
    /// </summary>
    static string Selector(string selector) => JsonSerializer.Serialize(selector == "" ? ":not(*)" : selector);
}
