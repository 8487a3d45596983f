using System.Diagnostics;
using System.Runtime.InteropServices;
using LibVLCSharp.Shared;
using SkiaSharp;
using Whale.Media.Film;

namespace Whale.Tests.Media;

/// <summary>Plays real files with the real decoder, in real time.</summary>
public sealed class FilmTests : IDisposable
{
    readonly string file = Path.GetTempFileName();

    public void Dispose() => File.Delete(file);

    [FactWithDecoder]
    public void PlaysAFileToItsEnd()
    {
        new DrawnFilm(64, 36, 25, 30, Paint, time => 0.1f * MathF.Sin(time * 2000)).Save(file);
        var (play, film) = Open();
        var told = new List<string>();
        film.Prepared.Add(() => told.Add("prepared"));
        film.Started.Add(() => told.Add("started"));
        film.Ended.Add(() => told.Add("ended"));

        film.Prepare(file);
        Until(play, () => film.IsPrepared);
        Assert.Equal((30, 0), (film.Length, Math.Round(film.Position, 1)));
        Assert.True(play.Look()[1200, 540].R > 0.8f);

        film.Position = 29;
        Until(play, () => play.Look()[1200, 540].B > 0.8f);

        film.Play();
        Until(play, () => told.Contains("ended"));
        Assert.Equal(["prepared", "started", "ended"], told);

        // A busy computer may miss the beginning, and sees it the next time.
        Until(play, () =>
        {
            if (!film.IsPlaying) film.Play();
            return play.Look()[1200, 540].R > 0.8f;
        });
        film.Pause();
        play.Frames(5);
        Assert.False(film.IsPlaying);

        static void Paint(SKCanvas canvas, float time) => canvas.Clear(time < 28 ? SKColors.Red : SKColors.Blue);
    }

    /// <summary>Their left half is red and their right half blue, or the lower and the upper one of the film that stands upright.</summary>
    [FactWithDecoder]
    public void ShowsFilmsInTheirTrueProportions()
    {
        var (play, film) = Open();
        foreach (var (name, width, red, blue) in new[] { ("upright.mp4", 450, (1200, 900), (1200, 180)), ("stretched.mpg", 1600, (450, 540), (1950, 540)), ("theora.ogv", 1600, (450, 540), (1950, 540)), ("padded.wmv", 1600, (450, 540), (1950, 540)), ("padded.ts", 1600, (450, 540), (1950, 540)) })
        {
            film.Prepare(Path.Combine(AppContext.BaseDirectory, "media", "films", name));
            Until(play, () => film.IsPrepared && MathF.Abs(FilmScreen.Fit(film.Size, Rect.Around(default, new(1600, 900))).Size.X - width) < 1);
            Until(play, () =>
            {
                if (!film.IsPlaying) film.Play();
                return play.Look()[red.Item1, red.Item2] is { R: > 0.8f, B: < 0.2f } && play.Look()[blue.Item1, blue.Item2] is { R: < 0.2f, B: > 0.8f };
            });
        }
    }

    /// <summary>What is heard goes into a file in place of the speakers.</summary>
    [FactWithDecoder]
    public void PlaysLoudFilmsAsSoftlyAsGames()
    {
        var heard = file + ".wav";
        foreach (var (swing, loudness) in new[] { (0.28f, -23), (0.05f, -26) })
        {
            new DrawnFilm(64, 36, rate: 25, seconds: 8, (canvas, _) => canvas.Clear(SKColors.Red), time => swing * MathF.Sin(time * MathF.Tau * 997)).Save(file);
            using (var library = new LibVLC("--quiet", "--aout=afile", $"--audiofile-file={heard}", "--audiofile-format=s16"))
            {
                var (play, film) = Open();
                film.Open = file => new VlcReader(library, file);
                film.Prepared.Add(film.Play);
                film.Prepare(file);
                Until(play, () => film.IsPrepared && film.Position > 6);
            }
            var samples = MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(heard).AsSpan(44)).ToArray().Select(sample => sample / 32768f).ToArray();
            File.Delete(heard);
            Assert.Equal(loudness, Loudness.Of(samples.AsSpan(samples.Length / 2)) + 3, tolerance: 1.0);
        }
    }

    [FactWithDecoder]
    public void KeepsNothingOfAClosedFilm()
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
            Until(play, () => film.IsPrepared);
        }
        film.Stop();
        Until(play, () =>
        {
            GC.Collect();
            return readers.All(reader => !reader.IsAlive);
        });
    }

    [FactWithDecoder]
    public void CanBeClosedAtAnyMoment()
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
    public void SaysWhatCannotBePlayed()
    {
        var (play, film) = Open();
        FilmFault? fault = null;
        film.Failed.Add(told => fault = told);

        File.WriteAllText(file, "no film");
        film.Prepare(file);
        Until(play, () => fault == FilmFault.Unreadable);

        // Its beginning is whole, so that it counts as a film.
        new DrawnFilm(64, 36, rate: 25, seconds: 5, (canvas, _) => canvas.Clear(SKColors.Red), _ => 0).Save(file);
        using (var stream = File.OpenWrite(file))
        {
            stream.Position = 500;
            stream.Write(new byte[stream.Length - 500]);
        }
        fault = null;
        film.Prepare(file);
        Until(play, () => fault == FilmFault.Unreadable);

        film.Prepare(file + ".gone");
        Until(play, () => fault == FilmFault.Missing);
    }

    static (Play, FilmPlayer) Open()
    {
        FilmPlayer film = null!;
        var play = Play.Scene(root =>
        {
            film = root.Add<FilmPlayer>();
            Drawing(new FilmScreen { Film = film }, 1600, 900);
        });
        return (play, film);
    }

    static void Until(Play play, Func<bool> isSo)
    {
        for (var clock = Stopwatch.StartNew(); !isSo(); Thread.Sleep(5))
        {
            Assert.True(clock.Elapsed.TotalSeconds < 60, "It doesn't come.");
            play.Frames(1);
        }
    }
}
