using Whale.Media.Web;

namespace Whale.Media.Film;

/// <summary>Plays a film with an installed browser, for families without VLC. Browsers know fewer formats than VLC.</summary>
sealed class BrowserReader : IFilmReader
{
    /// <summary>
    /// A page that shows only a film. The film is stretched to the whole page, and <see cref="Size"/> has its true proportions. The page
    /// can load nothing but the chosen file, because a playlist in this file could contain web addresses.
    /// </summary>
    internal static readonly string Page = "data:text/html," + Uri.EscapeDataString("""
        <meta http-equiv="Content-Security-Policy" content="default-src 'none'; media-src blob:; style-src 'unsafe-inline'">
        <style>body { background: black } video { position: fixed; inset: 0; width: 100%; height: 100%; object-fit: fill }</style>
        <input type="file" hidden><video id="film">
        """);

    /// <summary>
    /// A film that stands still for this many seconds although it should play can't be read any more, for example because its disk was
    /// unplugged. The browser doesn't report that.
    /// </summary>
    const float MaxStillSeconds = 10;

    /// <summary>
    /// Opens the chosen file, and defines a function that plays or pauses the film, sets its volume and returns its <see cref="Status"/>. A
    /// film without a readable picture has a width of 0.
    /// </summary>
    const string OpenFilm = """
        const audio = new AudioContext({ latencyHint: 'playback' });
        // Turns loud films and sudden noises down to about the loudness of the games, so that they don't startle the child.
        const compressor = new DynamicsCompressorNode(audio, { threshold: -16, knee: 0, ratio: 20 });
        // With these settings, the compressor also amplifies all sound by 9.1 decibels. This factor undoes that.
        const correction = 0.35;
        const output = new GainNode(audio);
        audio.createMediaElementSource(film).connect(compressor).connect(output).connect(audio.destination);
        film.src = URL.createObjectURL(document.querySelector('input').files[0]);

        // Some recordings don't contain their length. The browser finds it only at their end, so a second, invisible player seeks there.
        const endFinder = document.createElement('video');
        film.onloadedmetadata = () => {
            if (film.duration == Infinity) endFinder.src = film.src + '#t=1000000000'; // in seconds, later than any end
        };

        const update = (shouldPlay, volume) => {
            output.gain.value = volume * correction;
            // A film that has ended would start again.
            if (shouldPlay && !film.ended) film.play();
            else film.pause();
            return {
                hasFailed: film.error != null || film.readyState > 0 && film.videoWidth == 0,
                hasPicture: film.readyState > 1 && film.videoWidth > 0,
                isOver: film.ended,
                time: film.currentTime,
                length: [film.duration, endFinder.duration].find(isFinite) ?? 0,
                width: film.videoWidth,
                height: film.videoHeight,
            };
        };
        """;

    readonly ChromeView view;

    Status status = new(HasFailed: false, HasPicture: false, IsOver: false, Time: 0, Length: 0, Width: 0, Height: 0);
    bool hasBrowserFailed;
    bool isPaused = true;

    /// <summary>Seconds since the film last moved or was paused.</summary>
    float stillSeconds;

    /// <summary>Identifies the update that the browser is running. Null if it runs none, or if a seek has made its result wrong.</summary>
    object? currentUpdate;

    /// <param name="view">A view that has opened the <see cref="Page"/>.</param>
    internal BrowserReader(ChromeView view, string file)
    {
        this.view = view;
        view.Failed.Add(_ => hasBrowserFailed = true);
        view.Ended.Add(() => hasBrowserFailed = true);
        view.ChooseFile(file);
        view.Run(OpenFilm);
    }

    sealed record Status(bool HasFailed, bool HasPicture, bool IsOver, double Time, double Length, float Width, float Height);

    public FilmState State
    {
        get
        {
            if (hasBrowserFailed || status.HasFailed) return FilmState.Failed;
            if (Picture == null) return FilmState.Loading;
            if (status.IsOver) return FilmState.Over;
            return isPaused ? FilmState.Paused : FilmState.Playing;
        }
    }

    public bool IsStarting => view.IsStarting;
    public FilmFault Fault => hasBrowserFailed ? FilmFault.NoDecoder : FilmFault.UnreadableWithoutVlc;
    public LiveArt? Picture { get; private set; }
    public Vector2 Size => new(status.Width, status.Height);
    public double Length => status.Length;

    public double Time
    {
        get => status.Time;
        set
        {
            status = status with { Time = value, IsOver = false };
            currentUpdate = null;
            view.Run(FormattableString.Invariant($"film.currentTime = {value}"));
        }
    }

    /// <summary>Opens a film, or returns null if no browser is installed.</summary>
    public static IFilmReader? TryOpen(string file)
    {
        var view = ChromeView.TryOpen(new(Page), isAllowed: _ => false);
        return view == null ? null : new BrowserReader(view, file);
    }

    public void Play()
    {
        isPaused = false;
        if (status.IsOver) Time = 0;
    }

    public void Pause()
    {
        isPaused = true;
        // There is no next update while the window is minimised.
        view.Run("film.pause()");
    }

    public void Advance(float seconds, float volume)
    {
        view.Advance();
        if (status.HasPicture) Picture = view.Picture;
        var isGamePaused = seconds == 0;
        var shouldPlay = State == FilmState.Playing && !isGamePaused;
        stillSeconds = shouldPlay ? stillSeconds + seconds : 0;
        if (stillSeconds > MaxStillSeconds) hasBrowserFailed = true;
        if (currentUpdate == null) UpdateBrowser(shouldPlay, volume);
    }

    void UpdateBrowser(bool shouldPlay, float volume)
    {
        var update = new object();
        currentUpdate = update;
        var script = FormattableString.Invariant($"update({(shouldPlay ? "true" : "false")}, {volume})");
        view.Read<Status>(script, newStatus =>
        {
            if (currentUpdate != update) return;
            if (newStatus.Time != status.Time) stillSeconds = 0;
            status = newStatus;
            currentUpdate = null;
        });
    }

    public void Dispose() => view.Dispose();
}
