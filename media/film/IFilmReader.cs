namespace Whale.Media.Film;

/// <summary>Reads one film: its pictures come one after another, and its sound is heard.</summary>
public interface IFilmReader : IDisposable
{
    /// <summary>A film begins paused on one of its first pictures, as soon as that is there.</summary>
    FilmState State { get; }

    /// <summary>What is wrong with a film that failed.</summary>
    FilmFault Fault { get; }

    /// <summary>The picture of this moment. It is another object where the film begins to have pictures of another size.</summary>
    LiveArt? Picture { get; }

    /// <summary>How wide and high the film is to be seen. Its pictures may have other proportions.</summary>
    Vector2 Size { get; }

    /// <summary>In seconds.</summary>
    double Length { get; }

    /// <summary>In seconds from the start; setting it moves there.</summary>
    double Time { get; set; }

    /// <summary>A film that is over begins again.</summary>
    void Play();

    void Pause();

    /// <summary>Takes the newest picture and the loudness, once a frame.</summary>
    void Advance(float seconds, float volume);
}
