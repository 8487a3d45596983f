using System.Runtime.InteropServices;
using LibVLCSharp.Shared;
using SkiaSharp;
using Whale.Media.Film;

namespace Whale.Tests.Media;

/// <summary>Only tests in different classes run in parallel, so this slow test has its own class.</summary>
public class FilmLoudnessTests : FilmFixture
{
    [FactWithDecoder]
    public void Loud_films_play_as_softly_as_games()
    {
        var heard = file + ".wav";
        foreach (var (swing, seconds, silence, loudness) in new[] { (0.45f, 8, 0, -23), (0.28f, 300, 150, -23), (0.05f, 8, 0, -26) })
        {
            new DrawnFilm(64, 36, rate: 5, seconds, (canvas, _) => canvas.Clear(SKColors.Red), Hum).Save(file);
            using (var library = new LibVLC("--quiet", "--aout=afile", $"--audiofile-file={heard}", "--audiofile-format=s16"))
            {
                var (play, film) = Open();
                film.Open = file => new VlcReader(library, file);
                film.Prepared.Add(() => film.Position = seconds - 8);
                film.Prepared.Add(film.Play);
                film.Prepare(file);
                play.Await(() => film.IsPrepared && film.Position > seconds - 2);
            }
            var samples = MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(heard).AsSpan(44)).ToArray().Select(sample => sample / 32768f).ToArray();
            File.Delete(heard);
            Assert.Equal(loudness, Loudness.Of(samples.AsSpan(samples.Length / 2)) + 3, tolerance: 1.0);

            float Hum(float time) => time < silence ? 0 : swing * MathF.Sin(time * MathF.Tau * 997);
        }
    }
}
