using Whale.Media.Web;

namespace Whale.Media.Film;

/// <summary>
/// Plays a video file. Call <see cref="Prepare"/> to open it, and <see cref="Play"/> after <see cref="Prepared"/> was raised. A
/// <see cref="FilmScreen"/> shows the film.
/// </summary>
public sealed class FilmPlayer : Component, IWatched
{
    /// <summary>VLC, and where to get it.</summary>
    static readonly string Vlc = OperatingSystem.IsLinux() ? "VLC 播放器：sudo apt install vlc" : "64 位的 VLC 播放器：www.videolan.org";

    /// <summary>Message for computers that can't play any film.</summary>
    public static readonly string MissingDecoder = $"看视频要先安装 {Vlc}";

    /// <summary>Message for a film that the browser can't play.</summary>
    public static readonly string MissingVlc = $"这个视频打不开，请先安装 {Vlc}";

    /// <summary>Jumps end at least this many seconds before the end, because some films would never finish after a later jump.</summary>
    const double SeekMargin = 0.5;

    IFilmReader? reader;

    /// <summary>The last state for which this component has raised its signals.</summary>
    FilmState reportedState;

    /// <summary>Whether the film was playing when the game was paused.</summary>
    bool playsAfterPause;

    /// <summary>Whether VLC or a browser is installed. The app needs one of them to play films.</summary>
    public static bool HasDecoder => VlcLibrary.IsInstalled || Browser.Program != null;

    /// <summary>Opens a film file. Tests replace this function.</summary>
    public Func<string, IFilmReader> OpenReader { get; set; } = Open;

    public Signal Prepared { get; } = new();

    /// <summary>Raised when the film starts, and again when it resumes after a pause.</summary>
    public Signal Started { get; } = new();

    public Signal Ended { get; } = new();

    public Signal<FilmFault> Failed { get; } = new();

    public bool IsStarting => reader is { IsStarting: true };
    public bool IsLoading => reader is { State: FilmState.Loading };
    public bool IsPrepared => reader is { State: not (FilmState.Loading or FilmState.Failed) };
    public bool IsPlaying => reader is { State: FilmState.Playing };
    public bool IsPaused => reader is { State: FilmState.Paused };
    bool IWatched.IsMoving => IsPlaying;
    public LiveArt? Picture => reader?.Picture;

    /// <summary>Display size of the film. Zero until the film is prepared.</summary>
    public Vector2 Size => reader?.Size ?? default;

    /// <summary>Duration of the film in seconds.</summary>
    public double Length => reader?.Length ?? 0;

    /// <summary>Playback position in seconds. Set it to seek.</summary>
    public double Position
    {
        get => reader?.Time ?? 0;
        set
        {
            if (!IsPrepared) return;
            var lastPosition = Math.Max(0, Length - SeekMargin);
            reader!.Time = Math.Clamp(value, 0, lastPosition);
        }
    }

    /// <summary>Opens a film with VLC, or with a browser if VLC isn't installed.</summary>
    static IFilmReader Open(string file)
    {
        try
        {
            File.OpenRead(file).Dispose();
        }
        catch (UnauthorizedAccessException)
        {
            return new FaultyReader(FilmFault.Forbidden);
        }
        catch (IOException)
        {
            return new FaultyReader(FilmFault.Missing);
        }
        return VlcReader.TryOpen(file) ?? BrowserReader.TryOpen(file) ?? new FaultyReader(FilmFault.NoDecoder);
    }

    /// <summary>Opens a film and closes the previous one.</summary>
    public void Prepare(string path)
    {
        Stop();
        reader = OpenReader(path);
    }

    public void Play()
    {
        if (IsPrepared) reader!.Play();
    }

    public void Pause() => reader?.Pause();

    /// <summary>Stops and closes the film.</summary>
    public void Stop()
    {
        reader?.Dispose();
        reader = null;
        reportedState = FilmState.Loading;
        playsAfterPause = false;
    }

    /// <summary>
    /// Reads <see cref="HasDecoder"/> in advance on a background thread. The first time, this loads the VLC library, which takes a moment.
    /// </summary>
    protected override void OnCreate() => Log.Watch(Task.Run(() => HasDecoder));

    protected override void OnUpdate()
    {
        if (reader == null) return;
        reader.Advance(Time.Delta, Sound.Volume);
        var previousState = reportedState;
        var state = reader.State;
        if (state == previousState) return;
        reportedState = state;
        if (state == FilmState.Failed)
        {
            Failed.Raise(reader.Fault);
            return;
        }

        if (previousState == FilmState.Loading) Prepared.Raise();
        // A film can start or resume, and then end before the next update.
        var hasPlayedBetweenUpdates = state == FilmState.Over && previousState != FilmState.Playing;
        if (state == FilmState.Playing || hasPlayedBetweenUpdates) Started.Raise();
        if (state == FilmState.Over) Ended.Raise();
    }

    protected override void OnMinimise(bool paused)
    {
        if (paused)
        {
            playsAfterPause = IsPlaying;
            Pause();
        }
        else if (playsAfterPause) Play();
    }

    protected override void OnDestroy() => Stop();
}
