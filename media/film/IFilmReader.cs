namespace Whale.Media.Film;

/// <summary>Decodes one film, with its pictures and its sound.</summary>
public interface IFilmReader : IDisposable
{
    /// <summary>A film starts paused, as soon as one of its first pictures is there.</summary>
    FilmState State { get; }

    /// <summary>Why the film has failed.</summary>
    FilmFault Fault { get; }

    /// <summary>The current picture. If the film's pictures change their size, this is another object.</summary>
    LiveArt? Picture { get; }

    /// <summary>Size at which the film is meant to be shown. Its pictures may have other proportions.</summary>
    Vector2 Size { get; }

    /// <summary>In seconds.</summary>
    double Length { get; }

    /// <summary>In seconds from the start. Set this to seek.</summary>
    double Time { get; set; }

    /// <summary>Starts or resumes the film. A film that has ended starts again.</summary>
    void Play();

    void Pause();

    /// <summary>Updates the picture and the volume. Call this once per frame.</summary>
    void Advance(float seconds, float volume);
}
