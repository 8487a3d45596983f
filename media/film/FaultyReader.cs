namespace Whale.Media.Film;

/// <summary>Reader for a film that can't be opened at all.</summary>
sealed class FaultyReader(FilmFault fault) : IFilmReader
{
    public FilmState State => FilmState.Failed;
    public FilmFault Fault => fault;
    public LiveArt? Picture => null;
    public Vector2 Size => default;
    public double Length => 0;
    public double Time { get; set; }

    public void Play() { }
    public void Pause() { }
    public void Advance(float seconds, float volume) { }
    public void Dispose() { }
}
