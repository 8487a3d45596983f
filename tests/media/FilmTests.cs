using System.Diagnostics;
using SkiaSharp;
using Whale.Media.Film;

namespace Whale.Tests.Media;

public class FilmTests : FilmFixture
{
    // The film of most tests is red at first, and blue at its end.
    const int FilmSeconds = 30;
    const int FirstBlueSecond = 28;

    // ---- Playing a film ----

    [FactWithVlc]
    public void A_prepared_film_shows_its_first_picture()
    {
        var (play, film) = PrepareFilm();
        Assert.Equal(FilmSeconds, film.Length);
        Assert.InRange(film.Position, 0, 1); // A busy computer doesn't always pause the prepared film at exactly 0 seconds.
        Assert.True(IsRed(play));
    }

    [FactWithVlc]
    public void A_film_can_be_moved_before_it_plays_to_its_end()
    {
        SaveFilm();
        var (play, film) = OpenPlayer();
        var signals = new List<string>();
        film.Prepared.Add(() => signals.Add("prepared"));
        film.Started.Add(() => signals.Add("started"));
        film.Ended.Add(() => signals.Add("ended"));
        Prepare(play, film);

        film.Position = FirstBlueSecond + 1;
        play.Await(() => IsBlue(play));
        film.Play();
        play.Await(() => signals.Contains("ended"));
        Assert.Equal(["prepared", "started", "ended"], signals);
    }

    [FactWithVlc]
    public void A_film_that_has_ended_starts_again_and_can_be_paused()
    {
        var (play, film) = PrepareFilm();
        var hasEnded = false;
        film.Ended.Add(() => hasEnded = true);
        film.Position = FirstBlueSecond + 1;
        film.Play();
        play.Await(() => hasEnded);

        // Plays the film from its start until its red pictures are visible. A busy computer may need several attempts.
        play.Await(() =>
        {
            if (!film.IsPlaying) film.Play();
            return IsRed(play);
        });
        film.Pause();
        play.Frames(5);
        Assert.False(film.IsPlaying);
    }

    [FactWithVlc]
    public void A_playing_film_can_go_back_by_a_second()
    {
        var (play, film) = PrepareFilm();
        film.Play();
        play.Await(() => film.Position > 3);

        var position = film.Position;
        film.Position = position - 1;
        play.Frames(1);
        Assert.True(film.Position < position);
    }

    /// <summary>While the child answers a question, the game pauses. The film has to pause too, so that they miss nothing.</summary>
    [FactWithVlc]
    public void A_film_pauses_with_the_game()
    {
        var (play, film) = PrepareFilm();
        film.Play();
        play.Await(() => film.Position > 1);

        play.World.Time.Pause(pauser: film); // Any component can be the pauser.
        WaitInRealTime(play, seconds: 0.5); // On a busy computer, the film stops with a delay.
        var position = film.Position;
        WaitInRealTime(play, seconds: 1.5);
        Assert.Equal(position, film.Position);
        Assert.True(film.IsPlaying); // Unlike `film.Pause`, a pause of the game doesn't change this.

        play.World.Time.Resume(pauser: film);
        play.Await(() => film.Position > position + 1);
    }

    [FactWithVlc]
    public void A_film_pauses_while_the_window_is_minimised()
    {
        var (play, film) = PrepareFilm();
        film.Play();
        play.Await(() => film.Position > 1);

        var position = film.Position;
        play.World.ReportMinimised(true);
        Thread.Sleep(3000); // The world stands still, but VLC doesn't.
        play.World.ReportMinimised(false);
        play.Await(() => film.Position > position);
        Assert.InRange(film.Position, position, position + 2);
    }

    [FactWithVlc]
    public void A_film_that_is_minimised_while_it_loads_plays_from_its_start()
    {
        SaveFilm();
        var (play, film) = OpenPlayer();
        film.Prepared.Add(film.Play);
        film.Prepare(file);
        play.World.ReportMinimised(true);
        Thread.Sleep(7000); // A film that plays for five seconds without a picture counts as damaged.
        play.World.ReportMinimised(false);
        play.Await(() => film.IsPlaying);
        Assert.InRange(film.Position, 0, 2);
    }

    static void WaitInRealTime(Play play, double seconds)
    {
        var end = play.World.Time.RealNow + seconds;
        play.Await(() => play.World.Time.RealNow > end);
    }

    // ---- Proportions: each of these films is half red and half blue. The tests compare two pixels of a screenshot. ----

    [FactWithVlc]
    public void An_upright_film_is_shown_in_its_true_proportions()
    {
        var (play, film) = OpenPlayer();
        var bottom = (1200, 900);
        var top = (1200, 180);
        var width = FilmScreenSize.Y / 2; // The film is twice as high as it is wide.
        AssertShown(play, film, "upright.mp4", width, redPixel: bottom, bluePixel: top);
    }

    [FactWithVlc]
    public void Wide_films_are_shown_in_their_true_proportions()
    {
        var (play, film) = OpenPlayer();
        var left = (450, 540);
        var right = (1950, 540);
        foreach (var name in new[] { "stretched.mpg", "theora.ogv", "padded.wmv", "padded.ts" })
        {
            AssertShown(play, film, name, width: FilmScreenSize.X, redPixel: left, bluePixel: right);
        }
    }

    /// <summary>Plays a film, and waits until it has this width in screen points and these colours.</summary>
    static void AssertShown(Play play, FilmPlayer film, string name, float width, (int X, int Y) redPixel, (int X, int Y) bluePixel)
    {
        film.Prepare(Path.Combine(AppContext.BaseDirectory, "media", "films", name));
        play.Await(() => film.IsPrepared && MathF.Abs(WidthOnScreen(film) - width) < 1);
        play.Await(() =>
        {
            // These films are short, so they may end before their picture is visible.
            if (!film.IsPlaying) film.Play();
            var screenshot = play.Screenshot();
            var isRed = screenshot[redPixel.X, redPixel.Y] is { R: > 0.8f, B: < 0.2f };
            var isBlue = screenshot[bluePixel.X, bluePixel.Y] is { R: < 0.2f, B: > 0.8f };
            return isRed && isBlue;
        });
    }

    static float WidthOnScreen(FilmPlayer film)
    {
        var screen = Rect.Around(Vector2.Zero, FilmScreenSize);
        return FilmScreen.Fit(film.Size, screen).Size.X;
    }

    // ---- Closing a film ----

    [FactWithVlc]
    public void A_closed_film_is_freed()
    {
        SaveLargeFilm();
        var (play, film) = OpenPlayer();
        var pictures = new List<WeakReference>();
        film.Prepared.Add(() => pictures.Add(new(film.Picture)));
        // Each film closes the previous one.
        for (var i = 0; i < 3; i++) Prepare(play, film);
        film.Stop();
        play.Await(() =>
        {
            GC.Collect();
            return pictures.TrueForAll(picture => !picture.IsAlive);
        });
    }

    [FactWithVlc]
    public void A_film_can_be_closed_at_any_moment()
    {
        SaveLargeFilm();
        var (play, film) = OpenPlayer();
        for (var round = 0; round < 4; round++)
        {
            for (var milliseconds = 0; milliseconds < 100; milliseconds += 5)
            {
                film.Prepare(file); // closes the previous film
                TryToPlay(milliseconds);
            }
        }
        film.Stop();

        void TryToPlay(int milliseconds)
        {
            var clock = Stopwatch.StartNew();
            while (clock.ElapsedMilliseconds < milliseconds)
            {
                play.Frames(1);
                film.Play(); // This has no effect until the film is prepared.
                Thread.Sleep(1);
            }
        }
    }

    void SaveLargeFilm() => SaveFilm(width: 640, height: 360, rate: 30, seconds: 5);

    // ---- Unplayable files ----

    [FactWithVlc]
    public void A_file_without_a_film_is_reported_as_unreadable()
    {
        File.WriteAllText(file, "no film");
        Assert.Equal(FilmFault.Unreadable, FaultOf(file));
    }

    [FactWithVlc]
    public void A_film_that_has_lost_its_pictures_is_reported_as_unreadable()
    {
        SaveFilm();
        const int headerLength = 500; // These bytes identify the file as a film.
        using (var stream = File.OpenWrite(file))
        {
            var zeros = new byte[stream.Length - headerLength];
            stream.Position = headerLength;
            stream.Write(zeros);
        }
        Assert.Equal(FilmFault.Unreadable, FaultOf(file));
    }

    [FactWithVlc]
    public void A_missing_file_is_reported() => Assert.Equal(FilmFault.Missing, FaultOf(file + ".missing"));

    /// <summary>Opens a file, and returns why it can't be played.</summary>
    static FilmFault? FaultOf(string path)
    {
        var (play, film) = OpenPlayer();
        FilmFault? fault = null;
        film.Failed.Add(reportedFault => fault = reportedFault);
        film.Prepare(path);
        play.Await(() => fault != null);
        return fault;
    }

    // ---- Opening a film ----

    /// <summary>Saves a film that hums, and opens it in a player.</summary>
    (Play, FilmPlayer) PrepareFilm()
    {
        SaveFilm();
        var (play, film) = OpenPlayer();
        Prepare(play, film);
        return (play, film);
    }

    void SaveFilm(int width = 64, int height = 36, int rate = 25, int seconds = FilmSeconds)
    {
        new DrawnFilm(width, height, rate, seconds, Paint, Hum).Save(file);

        static void Paint(SKCanvas canvas, float time) => canvas.Clear(time < FirstBlueSecond ? SKColors.Red : SKColors.Blue);
        static float Hum(float time) => 0.1f * MathF.Sin(time * 2000);
    }

    void Prepare(Play play, FilmPlayer film)
    {
        film.Prepare(file);
        play.Await(() => film.IsPrepared);
    }

    static bool IsRed(Play play) => ColorOfFilm(play).R > 0.8f;
    static bool IsBlue(Play play) => ColorOfFilm(play).B > 0.8f;

    /// <summary>Returns the colour in the centre of the screen.</summary>
    static Color ColorOfFilm(Play play) => play.Screenshot()[1200, 540];
}
