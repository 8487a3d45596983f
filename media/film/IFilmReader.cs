namespace Whale.Media.Film;

/// <summary>Decodes the video and the sound of one film.</summary>
public interface IFilmReader : IDisposable
{
    /// <summary>The state is Loading until the first video frame is ready, and then Paused until <see cref="Play"/> is called.</summary>
    FilmState State { get; }

    /// <summary>Whether the film can't load yet, because the browser that plays it is still starting.</summary>
    bool IsStarting => false;

    /// <summary>Why the film can't be played.</summary>
    FilmFault Fault { get; }

    /// <summary>The current video frame. If the frame size changes, a new object replaces this one.</summary>
    LiveArt? Picture { get; }

    /// <summary>Display size of the film, which can differ from the size of the video frames.</summary>
    Vector2 Size { get; }

    /// <summary>Duration of the film in seconds.</summary>
    double Length { get; }

    /// <summary>Playback position in seconds. Set it to seek.</summary>
    double Time { get; set; }

    /// <summary>Starts or resumes the film. A film that has ended starts again.</summary>
    void Play();

    void Pause();

    /// <summary>Updates the video frame and the volume. Call this once per frame of the game.</summary>
    void Advance(float seconds, float volume);
}
