using SkiaSharp;
using Whale.Media.Film;
using Whale.Media.Web;

namespace Whale.Tests.Media;

/// <summary>Plays films as on a computer without VLC.</summary>
public class BrowserFilmTests : FilmFixture
{
    const int FilmSeconds = 30;

    /// <summary>The film is red at first, and blue at its end.</summary>
    static (Play, FilmPlayer) Open(string path)
    {
        var (play, film) = OpenPlayer();
        film.OpenReader = file => BrowserReader.TryOpen(file)!;
        film.Prepare(path);
        return (play, film);
    }

    [FactWithBrowser]
    public void A_film_can_be_played_moved_paused_and_played_again()
    {
        new DrawnFilm(width: 64, height: 36, rate: 25, FilmSeconds, Paint, sound: _ => 0).Save(file);
        var (play, film) = Open(file);
        var endCount = 0;
        film.Ended.Add(() => endCount++);
        play.Await(() => film.IsPrepared);
        Assert.True(film.IsPaused);
        Assert.Equal(FilmSeconds, film.Length, tolerance: 0.1);
        Assert.Equal(new(64, 36), film.Size);
        play.Await(() => ColorOfFilm(play).R > 0.8f);

        film.Play();
        play.Await(() => film.Position > 1);
        film.Position = FilmSeconds - 1;
        play.Await(() => ColorOfFilm(play).B > 0.8f);
        play.Await(() => endCount == 1);

        film.Play();
        play.Await(() => film.Position is > 1 and < 10);
        film.Pause();
        play.Await(() => ColorOfFilm(play).R > 0.8f);
        Assert.True(film.IsPaused);
        Assert.Equal(1, endCount);

        static void Paint(SKCanvas canvas, float time) => canvas.Clear(time < FilmSeconds - 2 ? SKColors.Red : SKColors.Blue);
    }

    [FactWithBrowser]
    public void A_file_without_a_film_is_reported_as_unreadable()
    {
        File.WriteAllText(file, "no film");
        var (play, film) = Open(file);
        FilmFault? fault = null;
        film.Failed.Add(reportedFault => fault = reportedFault);
        play.Await(() => fault != null);
        Assert.Equal(FilmFault.UnreadableWithoutVlc, fault);
    }

    [FactWithBrowser]
    public void A_film_that_stands_still_is_reported()
    {
        var fault = FaultAfter(view => view.Run("film.pause()"));
        Assert.Equal(FilmFault.NoDecoder, fault);
    }

    [FactWithBrowser]
    public void A_crash_of_the_browser_is_reported()
    {
        var fault = FaultAfter(view => view.startingBrowser.Result.Process.Kill(entireProcessTree: true));
        Assert.Equal(FilmFault.NoDecoder, fault);
    }

    /// <summary>Disturbs the browser while a film plays, and waits until the film fails.</summary>
    FilmFault? FaultAfter(Action<ChromeView> disturb)
    {
        new DrawnFilm(width: 64, height: 36, rate: 25, FilmSeconds, PaintRed, sound: _ => 0).Save(file);
        var (play, film) = OpenPlayer();
        BrowserReader reader = null!;
        film.OpenReader = file => reader = (BrowserReader)BrowserReader.TryOpen(file)!;
        FilmFault? fault = null;
        film.Failed.Add(reportedFault => fault = reportedFault);
        film.Prepare(file);
        play.Await(() => film.IsPrepared);
        film.Play();
        play.Await(() => film.Position > 1);
        disturb(reader.view);
        play.Await(() => fault != null);
        return fault;
    }

    /// <summary>The page's own rules block each attempt, so the browser doesn't even ask the site.</summary>
    [FactWithBrowser]
    public void The_page_of_a_film_reaches_no_web_site()
    {
        using var folder = new TemporaryFolder();
        using var site = new LocalWebSite();
        using var browser = new WatchedBrowser(folder.BrowserPath, BrowserReader.Page, allowedSite: "no site");
        browser.View.ChooseFile(file); // waits for the page
        browser.View.Run("blockedCount = 0; document.addEventListener('securitypolicyviolation', () => blockedCount++)");
        string[] attempts =
        [
            $"fetch('{site.Address}').catch(() => {{}})",
            $"film.src = '{site.Address}'",
            $"document.body.append(Object.assign(document.createElement('iframe'), {{ src: '{site.Address}' }}))",
            $"document.body.append(Object.assign(document.createElement('img'), {{ src: '{site.Address}' }}))",
        ];
        foreach (var attempt in attempts) browser.View.Run(attempt);

        var blockedCount = 0;
        browser.Await(() =>
        {
            browser.View.Read<int>("blockedCount", count => blockedCount = count);
            return blockedCount == attempts.Length;
        });
        Assert.Empty(site.Requests);
    }

    /// <summary>Returns the colour in the centre of the screen.</summary>
    static Color ColorOfFilm(Play play) => play.Screenshot()[1200, 540];
}
