using System.Diagnostics;
using SkiaSharp;
using Whale.Media.Film;

namespace Whale.Tests.Media;

public class FilmTests : FilmFixture
{
    [FactWithDecoder]
    public void A_film_plays_to_its_end()
    {
        new DrawnFilm(64, 36, 25, 30, Paint, time => 0.1f * MathF.Sin(time * 2000)).Save(file);
        var (play, film) = Open();
        var calls = new List<string>();
        film.Prepared.Add(() => calls.Add("prepared"));
        film.Started.Add(() => calls.Add("started"));
        film.Ended.Add(() => calls.Add("ended"));

        film.Prepare(file);
        play.Await(() => film.IsPrepared);
        Assert.Equal(30, film.Length);
        Assert.InRange(film.Position, 0, 1); // A busy computer doesn't always pause the prepared film at exactly 0 seconds.
        Assert.True(play.Screenshot()[1200, 540].R > 0.8f);

        film.Position = 29;
        play.Await(() => play.Screenshot()[1200, 540].B > 0.8f);

        film.Play();
        play.Await(() => calls.Contains("ended"));
        Assert.Equal(["prepared", "started", "ended"], calls);

        // Plays the film from its start until its red frames are visible. A busy computer may need several attempts.
        play.Await(() =>
        {
            if (!film.IsPlaying) film.Play();
            return play.Screenshot()[1200, 540].R > 0.8f;
        });
        film.Pause();
        play.Frames(5);
        Assert.False(film.IsPlaying);

        static void Paint(SKCanvas canvas, float time) => canvas.Clear(time < 28 ? SKColors.Red : SKColors.Blue);
    }

    /// <summary>While the child answers a question, the film pauses, so that they miss nothing.</summary>
    [FactWithDecoder]
    public void A_film_pauses_with_the_game()
    {
        new DrawnFilm(64, 36, rate: 25, seconds: 30, (canvas, _) => canvas.Clear(SKColors.Red), _ => 0).Save(file);
        var (play, film) = Open();
        film.Prepare(file);
        play.Await(() => film.IsPrepared);
        film.Play();
        play.Await(() => film.Position > 1);

        play.World.Time.Pause(film);
        Pass(0.5); // On a busy computer, the film stops with a delay.
        var position = film.Position;
        Pass(1.5);
        Assert.Equal((position, true), (film.Position, film.IsPlaying));

        play.World.Time.Resume(film);
        play.Await(() => film.Position > position + 1);

        void Pass(double seconds)
        {
            var end = play.World.Time.RealNow + seconds;
            play.Await(() => play.World.Time.RealNow > end);
        }
    }

    [FactWithDecoder]
    public void Films_are_shown_in_their_true_proportions()
    {
        var (play, film) = Open();
        foreach (var (name, width, red, blue) in new[] { ("upright.mp4", 450, (1200, 900), (1200, 180)), ("stretched.mpg", 1600, (450, 540), (1950, 540)), ("theora.ogv", 1600, (450, 540), (1950, 540)), ("padded.wmv", 1600, (450, 540), (1950, 540)), ("padded.ts", 1600, (450, 540), (1950, 540)) })
        {
            film.Prepare(Path.Combine(AppContext.BaseDirectory, "media", "films", name));
            play.Await(() => film.IsPrepared && MathF.Abs(FilmScreen.Fit(film.Size, Rect.Around(default, new(1600, 900))).Size.X - width) < 1);
            play.Await(() =>
            {
                if (!film.IsPlaying) film.Play();
                return play.Screenshot()[red.Item1, red.Item2] is { R: > 0.8f, B: < 0.2f } && play.Screenshot()[blue.Item1, blue.Item2] is { R: < 0.2f, B: > 0.8f };
            });
        }
    }

    [FactWithDecoder]
    public void A_closed_film_is_freed()
    {
        new DrawnFilm(640, 360, rate: 30, seconds: 5, (canvas, _) => canvas.Clear(SKColors.Red), _ => 0).Save(file);
        var (play, film) = Open();
        var readers = new List<WeakReference>();
        film.Open = file =>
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
            return readers.All(reader => !reader.IsAlive);
        });
    }

    [FactWithDecoder]
    public void A_film_can_be_closed_at_any_moment()
    {
        new DrawnFilm(640, 360, rate: 30, seconds: 5, (canvas, _) => canvas.Clear(SKColors.Red), _ => 0).Save(file);
        var (play, film) = Open();
        for (var moment = 0; moment < 80; moment++)
        {
            film.Prepare(file);
            film.Play();
            for (var clock = Stopwatch.StartNew(); clock.ElapsedMilliseconds < moment % 20 * 5; Thread.Sleep(1))
            {
                play.Frames(1);
                film.Play();
            }
        }
        film.Stop();
    }

    [FactWithDecoder]
    public void An_unplayable_film_reports_the_reason()
    {
        var (play, film) = Open();
        FilmFault? fault = null;
        film.Failed.Add(told => fault = told);

        File.WriteAllText(file, "no film");
        film.Prepare(file);
        play.Await(() => fault == FilmFault.Unreadable);

        new DrawnFilm(64, 36, rate: 25, seconds: 5, (canvas, _) => canvas.Clear(SKColors.Red), _ => 0).Save(file);
        // Overwrites the film with zeros, except for its first 500 bytes, which identify the file as a film.
        using (var stream = File.OpenWrite(file))
        {
            stream.Position = 500;
            stream.Write(new byte[stream.Length - 500]);
        }
        fault = null;
        film.Prepare(file);
        play.Await(() => fault == FilmFault.Unreadable);

        film.Prepare(file + ".gone");
        play.Await(() => fault == FilmFault.Missing);
    }
}
