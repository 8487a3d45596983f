using Whale.Media.Film;

namespace Whale.Tests.Media;

/// <summary>Simulates a film for tests, without a file. The whole picture has a single colour.</summary>
/// <param name="length">Duration in seconds.</param>
/// <param name="fault">If set, loading the film fails with this fault.</param>
sealed class FakeFilmReader(double length, FilmFault? fault = null) : IFilmReader
{
    const int Width = 16;
    const int Height = 9;

    /// <summary>Red, green and blue, each in the format ABGR. The film shows each for a second, again and again.</summary>
    static readonly uint[] Colors = [0xFF0000FF, 0xFF00FF00, 0xFFFF0000];

    /// <summary>Seconds since the film was opened.</summary>
    float age;

    double time;

    /// <summary>Seconds that the browser takes to start.</summary>
    public float StartingSeconds { get; init; }

    /// <summary>Seconds that the film takes to load, including <see cref="StartingSeconds"/>.</summary>
    public float LoadingSeconds { get; init; } = 0.1f;

    public bool IsStarting => age < StartingSeconds;
    public FilmState State { get; private set; } = FilmState.Loading;
    public FilmFault Fault => fault!.Value;
    public LiveArt? Picture { get; private set; }
    public Vector2 Size => Picture?.Size ?? default;
    public double Length => length;

    /// <summary>Positions to which the player has jumped.</summary>
    public List<double> Jumps { get; } = [];

    public bool IsClosed { get; private set; }

    public double Time
    {
        get => time;
        set
        {
            Jumps.Add(value);
            time = value;
            if (State == FilmState.Over) State = FilmState.Paused;
        }
    }

    public void Play()
    {
        if (State == FilmState.Over) Time = 0;
        State = FilmState.Playing;
    }

    public void Pause()
    {
        if (State == FilmState.Playing) State = FilmState.Paused;
    }

    public void Advance(float seconds, float volume)
    {
        age += seconds;
        var hasJustLoaded = State == FilmState.Loading && age > LoadingSeconds;
        if (hasJustLoaded) State = fault != null ? FilmState.Failed : FilmState.Paused;
        if (State is FilmState.Loading or FilmState.Failed) return;

        if (State == FilmState.Playing) time = Math.Min(length, time + seconds);
        if (time >= length) State = FilmState.Over;
        ShowPicture();
    }

    void ShowPicture()
    {
        Picture ??= new LiveArt(Width, Height);
        var color = Colors[(int)time % Colors.Length];
        Picture.CurrentPixels = Enumerable.Repeat(color, Width * Height).ToArray();
    }

    public void Dispose() => IsClosed = true;
}
