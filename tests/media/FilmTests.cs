using System.Diagnostics;
using SkiaSharp;
using Whale.Media.Film;

namespace Whale.Tests.Media;

public class FilmTests : FilmFixture
{
    [FactWithDecoder]
    public void A_film_plays_to_its_end()
    {
        const int seconds = 30;
        const int firstBlueSecond = 28;
        new DrawnFilm(width: 64, height: 36, rate: 25, seconds, Paint, Hum).Save(file);
        var (play, film) = OpenPlayer();
        var signals = new List<string>();
        film.Prepared.Add(() => signals.Add("prepared"));
        film.Started.Add(() => signals.Add("started"));
        film.Ended.Add(() => signals.Add("ended"));

        film.Prepare(file);
        play.Await(() => film.IsPrepared);
        Assert.Equal(seconds, film.Length);
        Assert.InRange(film.Position, 0, 1); // A busy computer doesn't always pause the prepared film at exactly 0 seconds.
        Assert.True(IsRed());

        film.Position = firstBlueSecond + 1;
        play.Await(() => FilmColor().B > 0.8f);

        film.Play();
        play.Await(() => signals.Contains("ended"));
        Assert.Equal(["prepared", "started", "ended"], signals);

        // Plays the film from its start until its red frames are visible. A busy computer may need several attempts.
        play.Await(() =>
        {
            if (!film.IsPlaying) film.Play();
            return IsRed();
        });
        film.Pause();
        play.Frames(5);
        Assert.False(film.IsPlaying);

        bool IsRed() => FilmColor().R > 0.8f;
        Color FilmColor() => play.Screenshot()[1200, 540]; // the centre of the screen
        static void Paint(SKCanvas canvas, float time) => canvas.Clear(time < firstBlueSecond ? SKColors.Red : SKColors.Blue);
        static float Hum(float time) => 0.1f * MathF.Sin(time * 2000);
    }

    /// <summary>While the child answers a question, the film pauses, so that they miss nothing.</summary>
    [FactWithDecoder]
    public void A_film_pauses_with_the_game()
    {
        SaveRedFilm(64, 36, rate: 25, seconds: 30);
        var (play, film) = OpenPlayer();
        film.Prepare(file);
        play.Await(() => film.IsPrepared);
        film.Play();
        play.Await(() => film.Position > 1);

        play.World.Time.Pause(pauser: film); // Pauses the whole game, as a question does. Any component can be the pauser.
        WaitInRealTime(0.5); // On a busy computer, the film stops with a delay.
        var position = film.Position;
        WaitInRealTime(1.5);
        Assert.Equal(position, film.Position);
        Assert.True(film.IsPlaying); // Unlike `film.Pause`, a pause of the game doesn't change this.

        play.World.Time.Resume(pauser: film);
        play.Await(() => film.Position > position + 1);

        void WaitInRealTime(double seconds)
        {
            var end = play.World.Time.RealNow + seconds;
            play.Await(() => play.World.Time.RealNow > end);
        }
    }

    [FactWithDecoder]
    public void A_playing_film_can_go_back_by_a_second()
    {
        SaveRedFilm(64, 36, rate: 25, seconds: 30);
        var (play, film) = OpenPlayer();
        film.Prepare(file);
        play.Await(() => film.IsPrepared);
        film.Play();
        play.Await(() => film.Position > 3);

        var position = film.Position;
        film.Position = position - 1;
        play.Frames(1);
        Assert.True(film.Position < position);
    }

    /// <summary>Each of these films is half red and half blue.</summary>
    [FactWithDecoder]
    public void Films_are_shown_in_their_true_proportions()
    {
        var (play, film) = OpenPlayer();
        // An upright film, with red below blue.
        AssertShown("upright.mp4", width: 450, redPixel: (1200, 900), bluePixel: (1200, 180));
        // Wide films, with red on the left.
        foreach (var name in new[] { "stretched.mpg", "theora.ogv", "padded.wmv", "padded.ts" })
        {
            AssertShown(name, width: 1600, redPixel: (450, 540), bluePixel: (1950, 540));
        }

        // The width is that of the visible film, in screen points.
        void AssertShown(string name, float width, (int X, int Y) redPixel, (int X, int Y) bluePixel)
        {
            film.Prepare(Path.Combine(AppContext.BaseDirectory, "media", "films", name));
            play.Await(() => film.IsPrepared && MathF.Abs(ShownWidth() - width) < 1);
            play.Await(() =>
            {
                if (!film.IsPlaying) film.Play();
                var screenshot = play.Screenshot();
                var red = screenshot[redPixel.X, redPixel.Y];
                var blue = screenshot[bluePixel.X, bluePixel.Y];
                return red is { R: > 0.8f, B: < 0.2f } && blue is { R: < 0.2f, B: > 0.8f };
            });
        }

        float ShownWidth() => FilmScreen.Fit(film.Size, Rect.Around(Vector2.Zero, FilmScreenSize)).Size.X;
    }

    [FactWithDecoder]
    public void A_closed_film_is_freed()
    {
        SaveRedFilm(640, 360, rate: 30, seconds: 5);
        var (play, film) = OpenPlayer();
        var readers = new List<WeakReference>();
        film.OpenReader = file =>
        {
            var reader = VlcReader.Open(file);
            readers.Add(new(reader));
            return reader;
        };
        for (var i = 0; i < 3; i++)
        {
            film.Prepare(file);
            play.Await(() => film.IsPrepared);
        }
        film.Stop();
        play.Await(() =>
        {
            GC.Collect();
            return readers.TrueForAll(reader => !reader.IsAlive);
        });
    }

    [FactWithDecoder]
    public void A_film_can_be_closed_at_any_moment()
    {
        SaveRedFilm(640, 360, rate: 30, seconds: 5);
        var (play, film) = OpenPlayer();
        for (var attempt = 0; attempt < 80; attempt++)
        {
            // From 0 to 95 milliseconds, four times each.
            var closingTime = attempt % 20 * 5;
            film.Prepare(file); // closes the film of the previous attempt
            var clock = Stopwatch.StartNew();
            while (clock.ElapsedMilliseconds < closingTime)
            {
                play.Frames(1);
                film.Play(); // This has no effect until the film is prepared.
                Thread.Sleep(1);
            }
        }
        film.Stop();
    }

    [FactWithDecoder]
    public void An_unplayable_film_reports_the_reason()
    {
        var (play, film) = OpenPlayer();
        FilmFault? fault = null;
        film.Failed.Add(reportedFault => fault = reportedFault);

        File.WriteAllText(file, "no film");
        film.Prepare(file);
        play.Await(() => fault == FilmFault.Unreadable);

        // The first 500 bytes still identify the file as a film, but it has lost its pictures.
        SaveRedFilm(64, 36, rate: 25, seconds: 5);
        EraseAfter(500);
        fault = null;
        film.Prepare(file);
        play.Await(() => fault == FilmFault.Unreadable);

        film.Prepare(file + ".missing");
        play.Await(() => fault == FilmFault.Missing);
    }

    /// <summary>Overwrites the film with zeros, except for its first bytes.</summary>
    void EraseAfter(int keptBytes)
    {
        using var stream = File.OpenWrite(file);
        stream.Position = keptBytes;
        stream.Write(new byte[stream.Length - keptBytes]);
    }
}
