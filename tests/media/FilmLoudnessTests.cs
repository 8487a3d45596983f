using LibVLCSharp.Shared;
using Whale.Media.Film;

namespace Whale.Tests.Media;

/// <summary>
/// Tests that films aren't louder than the games. Only tests in different classes run in parallel, so these slow ones have their own class.
/// </summary>
public class FilmLoudnessTests : FilmFixture
{
    /// <summary>Loudness of the games in LUFS.</summary>
    const double GameLoudness = -23;

    [FactWithVlc]
    public void A_loud_film_plays_as_softly_as_the_games()
    {
        SaveFilm(seconds: 8, new Tone(amplitude: 0.45f));
        Assert.Equal(GameLoudness, LoudnessAtEnd(filmSeconds: 8), tolerance: 1.0);
    }

    [FactWithVlc]
    public void A_film_that_is_silent_at_first_plays_as_softly_as_the_games()
    {
        SaveFilm(seconds: 300, new Tone(time => time < 150 ? 0 : 0.28f));
        Assert.Equal(GameLoudness, LoudnessAtEnd(filmSeconds: 300), tolerance: 1.0);
    }

    [FactWithVlc]
    public void A_soft_film_stays_as_it_is()
    {
        const double softLoudness = -26;
        SaveFilm(seconds: 8, new Tone(amplitude: 0.05f));
        Assert.Equal(softLoudness, LoudnessAtEnd(filmSeconds: 8), tolerance: 1.0);
    }

    /// <summary>
    /// The app measures 20 seconds at the beginning, after a quarter, after half and after three quarters of a film. In a film of 40
    /// seconds, these sections overlap.
    /// </summary>
    [FactWithVlc]
    public void No_second_of_a_short_film_is_measured_twice()
    {
        const int seconds = 40;
        var tone = new Tone(time => time < 30 ? 0.07f : 0.2f);
        SaveFilm(seconds, tone);
        using var library = new LibVLC("--quiet");
        var measuredLoudness = LoudnessMeter.Of(library, file, cancelled: default);

        // If the loud end were measured twice, the film would seem 1.4 decibels louder.
        var trueLoudness = HeardLoudness.Of(tone.Render(seconds));
        Assert.Equal(trueLoudness, measuredLoudness, tolerance: 0.7);
    }

    // In the next two tests, the film is so long that VLC begins to play before the film has been measured.

    [FactWithVlc]
    public void A_loud_film_is_quiet_while_it_loads()
    {
        const float loud = 0.45f;
        SaveFilm(seconds: 300, new Tone(amplitude: loud));
        // On a busy computer, VLC may still play for a moment after the film was turned down to the loudness of the games.
        const float quiet = loud / 4;
        Assert.InRange(LoudestSampleUntil(film => film.IsPrepared), 0, quiet);
    }

    [FactWithVlc]
    public void The_first_moment_of_a_film_is_audible()
    {
        const float soft = 0.05f;
        SaveFilm(seconds: 300, new Tone(time => time < 0.2f ? soft : 0));
        Assert.InRange(LoudestSampleUntil(film => film.Position > 1), soft / 2, soft * 2);
    }

    /// <summary>Plays the film until the condition is true, and returns the loudest sample of its sound.</summary>
    float LoudestSampleUntil(Predicate<FilmPlayer> condition)
    {
        var recording = file + ".wav";
        using (var library = OpenRecorder(recording))
        {
            var (play, film) = OpenPlayer();
            film.OpenReader = path => new VlcReader(library, path);
            film.Prepared.Add(film.Play);
            film.Prepare(file);
            play.Await(() => condition(film));
        }
        var loudest = HeardLoudness.ReadSamples(recording).Max();
        File.Delete(recording);
        return loudest;
    }

    void SaveFilm(int seconds, Tone tone) =>
        new DrawnFilm(width: 64, height: 36, rate: 5, seconds, PaintRed, tone.SampleAt).Save(file);

    /// <summary>Returns a VLC library that saves all sound in a file, instead of playing it.</summary>
    static LibVLC OpenRecorder(string waveFile) =>
        new("--quiet", "--aout=afile", $"--audiofile-file={waveFile}", "--audiofile-format=s16");

    /// <summary>Plays the end of the film, and returns its loudness in LUFS.</summary>
    double LoudnessAtEnd(int filmSeconds)
    {
        const int playedSeconds = 8; // VLC plays in real time, so playing a whole film could take minutes.
        var recording = file + ".wav";
        using (var library = OpenRecorder(recording))
        {
            var (play, film) = OpenPlayer();
            film.OpenReader = path => new VlcReader(library, path);
            film.Prepared.Add(() => film.Position = filmSeconds - playedSeconds);
            film.Prepared.Add(film.Play);
            film.Prepare(file);
            play.Await(() => film.IsPrepared && film.Position > filmSeconds - 2); // Six seconds are enough to measure.
        }
        // The first half may contain the beginning of the film, which VLC may play before it jumps.
        var loudness = HeardLoudness.OfSecondHalf(recording);
        File.Delete(recording);
        return loudness;
    }
}
