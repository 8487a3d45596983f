using Whale.Media.Film;

namespace Whale.Tests.Media;

/// <summary>Simulates a film for tests, without a file. The whole picture has a single colour, which changes every second.</summary>
sealed class DrawnReader(double length, FilmFault? fault = null) : IFilmReader
{
    static readonly uint[] Colors = [0xFF0000FF, 0xFF00FF00, 0xFFFF0000];

    float age;

    public float Preparation { get; init; } = 0.1f;
    public FilmState State { get; private set; } = FilmState.Loading;
    public FilmFault Fault => fault!.Value;
    public LiveArt? Picture { get; private set; }
    public Vector2 Size => Picture?.Size ?? default;
    public double Length => length;
    public List<double> Jumps { get; } = [];
    public bool IsClosed { get; private set; }

    public double Time
    {
        get;
        set
        {
            Jumps.Add(value);
            field = value;
            if (State == FilmState.Over) State = FilmState.Paused;
        }
    }

    public void Play()
    {
        if (State == FilmState.Over) Time = 0;
        State = FilmState.Playing;
    }

    public void Pause() => State = State == FilmState.Playing ? FilmState.Paused : State;

    public void Advance(float seconds, float volume)
    {
        age += seconds;
        if (State == FilmState.Loading && age > Preparation) State = fault != null ? FilmState.Failed : FilmState.Paused;
        if (State is FilmState.Loading or FilmState.Failed) return;
        if (State == FilmState.Playing) Show(Math.Min(length, Time + seconds));
        if (Time >= length) State = FilmState.Over;
        Picture ??= new LiveArt(16, 9);
        Picture.Frame = Enumerable.Repeat(Colors[(int)Time % Colors.Length], 16 * 9).ToArray();
    }

    void Show(double time)
    {
        Time = time;
        Jumps.RemoveAt(Jumps.Count - 1);
    }

    public void Dispose() => IsClosed = true;
}
