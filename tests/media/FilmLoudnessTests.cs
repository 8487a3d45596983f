using System.Runtime.InteropServices;
using LibVLCSharp.Shared;
using Whale.Media.Film;

namespace Whale.Tests.Media;

/// <summary>Only tests in different classes run in parallel, so this slow test has its own class.</summary>
public class FilmLoudnessTests : FilmFixture
{
    /// <summary>Loudness of the games in LUFS. Louder films are turned down to it.</summary>
    const double GameLoudness = -23;

    /// <summary>
    /// Decibels that a second speaker adds to the loudness of a sound. The tests measure what one speaker plays, but the child hears two.
    /// </summary>
    const double SecondSpeakerGain = 3;

    [FactWithDecoder]
    public void Loud_films_play_as_softly_as_games()
    {
        AssertLoudness(GameLoudness, amplitude: 0.45f, seconds: 8);
        // A long film that is silent in its first half.
        AssertLoudness(GameLoudness, amplitude: 0.28f, seconds: 300, silentSeconds: 150);
        // A soft film stays as it is.
        AssertLoudness(-26, amplitude: 0.05f, seconds: 8);
    }

    /// <summary>The app measures 20 seconds at the beginning, after a quarter, after half and after three quarters of a film.</summary>
    [FactWithDecoder]
    public void No_second_of_a_short_film_is_measured_twice()
    {
        const int seconds = 40;
        const int loudFrom = 30;
        new DrawnFilm(width: 64, height: 36, rate: 5, seconds, PaintRed, Tone).Save(file);
        using var library = new LibVLC("--quiet");
        var measured = LoudnessMeter.Of(library, file, cancelled: default);

        float[] wholeSound = [.. Enumerable.Range(0, seconds * SoundClip.Rate).Select(sample => Tone((float)sample / SoundClip.Rate))];
        // If the loud end were measured twice, the film would seem 1.4 decibels louder.
        Assert.Equal(Loudness.Of(wholeSound) + SecondSpeakerGain, measured, tolerance: 0.7);

        static float Tone(float time) => (time < loudFrom ? 0.07f : 0.2f) * MathF.Sin(time * MathF.Tau * 997);
    }

    /// <summary>Plays a film with a steady tone, and measures the sound that VLC plays near the end of the film.</summary>
    void AssertLoudness(double expected, float amplitude, int seconds, int silentSeconds = 0)
    {
        const int playedSeconds = 8; // VLC plays in real time, so only the end of a long film is played.
        const float toneFrequency = 997; // in hertz
        new DrawnFilm(width: 64, height: 36, rate: 5, seconds, PaintRed, Tone).Save(file);
        var recording = file + ".wav";
        using (var library = new LibVLC("--quiet", "--aout=afile", $"--audiofile-file={recording}", "--audiofile-format=s16"))
        {
            var (play, film) = OpenPlayer();
            film.OpenReader = path => new VlcReader(library, path);
            film.Prepared.Add(() => film.Position = seconds - playedSeconds);
            film.Prepared.Add(film.Play);
            film.Prepare(file);
            play.Await(() => film.IsPrepared && film.Position > seconds - 2);
        }
        var samples = ReadSamples(recording);
        File.Delete(recording);

        // Leaves out the beginning, which VLC may play before it jumps.
        var secondHalf = samples.AsSpan(samples.Length / 2);
        Assert.Equal(expected, Loudness.Of(secondHalf) + SecondSpeakerGain, tolerance: 1.0);

        float Tone(float time) => time < silentSeconds ? 0 : amplitude * MathF.Sin(time * MathF.Tau * toneFrequency);
    }

    static float[] ReadSamples(string waveFile)
    {
        const int headerLength = 44;
        var data = File.ReadAllBytes(waveFile).AsSpan(headerLength);
        return [.. MemoryMarshal.Cast<byte, short>(data).ToArray().Select(sample => sample / 32768f)];
    }
}
