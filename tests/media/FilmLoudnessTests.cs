using System.Runtime.InteropServices;
using LibVLCSharp.Shared;
using SkiaSharp;
using Whale.Media.Film;

namespace Whale.Tests.Media;

/// <summary>It takes long, and the tests of a class run one after another.</summary>
public class FilmLoudnessTests : FilmFixture
{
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
}
