using SkiaSharp;
using Whale.Media.Film;
using Whale.Media.Web;

namespace Whale.Tests.Media;

/// <summary>Plays films as on a computer without VLC.</summary>
public class BrowserFilmTests : FilmFixture
{
    const int FilmSeconds = 30;

    /// <summary>The browser that plays the film.</summary>
    ChromeView browser = null!;

    (Play, FilmPlayer) Open(string path)
    {
        var (play, film) = OpenPlayer();
        browser = ChromeView.TryOpen(new(BrowserReader.Page), isAllowed: _ => false)!;
        film.OpenReader = file => new BrowserReader(browser, file);
        film.Prepare(path);
        return (play, film);
    }

    /// <summary>The film is red at first, and blue at its end.</summary>
    [FactWithBrowser]
    public void A_film_can_be_played_moved_paused_and_played_again()
    {
        new DrawnFilm(width: 64, height: 36, rate: 12, FilmSeconds, Paint, sound: _ => 0).Save(file);
        var (play, film) = Open(file);
        var endCount = 0;
        film.Ended.Add(() => endCount++);
        play.Await(() => film.IsPrepared);
        Assert.True(film.IsPaused);
        Assert.InRange(film.Length, FilmSeconds, FilmSeconds + 0.1); // The clock rounds down, so it would show 00:29 for 29.99 s.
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
    public void A_film_pauses_while_the_window_is_minimised()
    {
        new DrawnFilm(width: 64, height: 36, rate: 12, FilmSeconds, paint: (canvas, _) => canvas.Clear(SKColors.Red), sound: _ => 0).Save(file);
        var (play, film) = Open(file);
        play.Await(() => film.IsPrepared);
        film.Play();
        play.Await(() => film.Position > 1);

        var position = film.Position;
        play.World.ReportMinimised(true);
        Thread.Sleep(3000); // The world stands still, but the browser doesn't.
        play.World.ReportMinimised(false);
        play.Await(() => film.Position > position);
        Assert.InRange(film.Position, position, position + 2);
    }

    [FactWithBrowser]
    public void A_recording_that_doesnt_contain_its_length_plays_to_its_end()
    {
        // A WebM film of two seconds. As in a live stream, its length is missing.
        File.WriteAllBytes(file, Convert.FromBase64String("""
            GkXfo4dCgoR3ZWJtGFOAZwH/////////FUmpZocq17GDD0JAFlSua5uumdeBAXPFgQGDgQGGhVZfVlA44IawgRC6gRAfQ7Z1QHDngQCjvYEAAIDwAgCdASoQABAAAEcI
            hYWIhYSIAgICdaoD+AP6Ag1NGAD+/W7z/+OZNzDE/45t//FhPA4oyP/xUQCjlYED6ACxAQABEBAAGAAYWC/0AAgAAKOVgQfQALEBAAEQEAAYABhYL/QACAAA
            """));
        var (play, film) = Open(file);
        var hasEnded = false;
        film.Ended.Add(() => hasEnded = true);
        play.Await(() => film.IsPrepared);
        play.Await(() => film.Length == 2);
        film.Play();
        play.Await(() => hasEnded);
    }

    [FactWithBrowser]
    public void A_file_without_a_film_is_reported_as_unreadable()
    {
        File.WriteAllText(file, "no film");
        var (play, film) = Open(file);
        Assert.Equal(FilmFault.UnreadableWithoutVlc, AwaitFault(play, film));
    }

    [FactWithBrowser]
    public void A_loud_film_plays_about_as_softly_as_the_games()
    {
        const double gameLoudness = -23;
        Assert.Equal(gameLoudness, LoudnessOfChord(amplitude: 1), tolerance: 3.0);
    }

    [FactWithBrowser]
    public void A_soft_film_stays_as_it_is()
    {
        const double softLoudness = -33;
        Assert.Equal(softLoudness, LoudnessOfChord(amplitude: 0.1f), tolerance: 1.0);
    }

    /// <summary>
    /// Plays a film with a steady chord, and returns its loudness in LUFS. The peaks of its sound are as far above the average as those of
    /// a usual film. A single tone would be louder behind the compressor.
    /// </summary>
    double LoudnessOfChord(float amplitude)
    {
        const int toneCount = 12;
        var (play, film) = PlayFilm(time =>
            amplitude * Enumerable.Range(1, toneCount).Average(tone => MathF.Sin(time * (1000 + 777 * tone))));
        // The page keeps the latest samples, which are less than a second of sound.
        browser.Run("""
            const meter = new AnalyserNode(audio, { fftSize: 32768 });
            output.connect(meter);
            const readSamples = () => {
                const samples = new Float32Array(meter.fftSize);
                meter.getFloatTimeDomainData(samples);
                return [...samples];
            };
            """);
        var position = film.Position;
        play.Await(() => film.Position > position + 2);
        float[] samples = [];
        browser.Read<float[]>("readSamples()", latestSamples => samples = latestSamples);
        play.Await(() => samples.Length > 0);
        return HeardLoudness.Of(samples);
    }

    [FactWithBrowser]
    public void A_film_that_stands_still_is_reported()
    {
        var fault = FaultAfter(() => browser.Run("film.playbackRate = 0"));
        Assert.Equal(FilmFault.NoDecoder, fault);
    }

    [FactWithBrowser]
    public void A_crash_of_the_browser_is_reported()
    {
        var fault = FaultAfter(() => browser.startingBrowser.Result.Process.Kill(entireProcessTree: true));
        Assert.Equal(FilmFault.NoDecoder, fault);
    }

    /// <summary>Disturbs the browser while a film plays, and waits until the film fails.</summary>
    FilmFault? FaultAfter(Action disturb)
    {
        var (play, film) = PlayFilm(sound: _ => 0);
        disturb();
        return AwaitFault(play, film);
    }

    static FilmFault? AwaitFault(Play play, FilmPlayer film)
    {
        FilmFault? fault = null;
        film.Failed.Add(reportedFault => fault = reportedFault);
        play.Await(() => fault != null);
        return fault;
    }

    /// <summary>Plays a film for a second.</summary>
    (Play, FilmPlayer) PlayFilm(Func<float, float> sound)
    {
        new DrawnFilm(width: 64, height: 36, rate: 25, FilmSeconds, PaintRed, sound).Save(file);
        var (play, film) = Open(file);
        play.Await(() => film.IsPrepared);
        film.Play();
        play.Await(() => film.Position > 1);
        return (play, film);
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
