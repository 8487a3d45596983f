namespace Whale.Media.Film;

/// <summary>A reader for films that can't be opened. It only reports the reason.</summary>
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
