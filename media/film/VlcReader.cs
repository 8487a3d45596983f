using LibVLCSharp.Shared;

namespace Whale.Media.Film;

/// <summary>Decodes films with the VLC library, which uses its own threads and keeps sound and video in sync.</summary>
sealed class VlcReader : IFilmReader
{
    /// <summary>Seconds after which a seek is repeated, because VLC may lose it on a busy computer.</summary>
    const float SeekRetryDelay = 3;

    /// <summary>A film that has played for this many seconds without showing a frame counts as damaged.</summary>
    const float MaxPictureDelay = 5;

    /// <summary>A seek counts as complete when the film is at most this many seconds past the requested position.</summary>
    const double SeekTolerance = 2;

    /// <summary>Maximum loudness of a film in LUFS. It is similar to that of the games, so that a film doesn't startle the child.</summary>
    const double MaxLoudness = -23;

    /// <summary>Preamp value at which VLC's equalizer doesn't change the volume, in decibels.</summary>
    const float NeutralPreamp = 12;

    /// <summary>Preamp value at which VLC's equalizer makes a film almost silent, in decibels.</summary>
    const float LowestPreamp = -20;

    readonly LibVLCSharp.Shared.Media media;
    readonly MediaPlayer player;
    readonly VlcFrames frames;
    readonly CancellationTokenSource closing = new();
    readonly Task<double> measuringLoudness;

    volatile bool isOver;
    volatile bool hasFailed;
    bool isPaused = true;

    /// <summary>Position in seconds to which VLC should seek. Null as soon as it has arrived there.</summary>
    double? wantedTime;

    /// <summary>Whether VLC has been asked to seek to <see cref="wantedTime"/>.</summary>
    bool hasRequestedSeek;

    /// <summary>Seconds until VLC gets the next request to seek, if it hasn't arrived at <see cref="wantedTime"/> by then.</summary>
    float secondsUntilSeek;

    /// <summary>The volume that was last passed to VLC, from 0 to 1. Negative if there was none yet.</summary>
    float currentVolume = -1;

    /// <summary>Whether the loudness has been measured and limited.</summary>
    bool isLoudnessLimited;

    internal VlcReader(LibVLC library, string file)
    {
        measuringLoudness = Task.Run(() => LoudnessMeter.Of(library, file, closing.Token));
        media = new(library, file, FromType.FromPath);
        player = new MediaPlayer(media);
        frames = new VlcFrames(player);
        player.EndReached += OnEnd;
        player.EncounteredError += OnError;
        SetPreamp(LowestPreamp); // VLC plays the first moment of a film before it accepts a volume.
        player.Play();
    }

    public FilmState State
    {
        get
        {
            if (hasFailed) return FilmState.Failed;
            if (Picture == null || !isLoudnessLimited) return FilmState.Loading;
            if (isOver) return FilmState.Over;
            return isPaused ? FilmState.Paused : FilmState.Playing;
        }
    }

    public FilmFault Fault => FilmFault.Unreadable; // `FilmPlayer` has already found all other faults.
    public LiveArt? Picture { get; private set; }
    public Vector2 Size { get; private set; }
    public double Length { get; private set; }

    public double Time
    {
        get => wantedTime ?? (isOver ? Length : PlayerTime);
        set
        {
            wantedTime = value;
            hasRequestedSeek = false;
            secondsUntilSeek = 0; // The next update then seeks at once, unless the game is paused.
            if (isOver) Restart();
        }
    }

    double PlayerTime => Math.Max(0, player.Time / 1000.0);

    /// <summary>Opens a film, or returns null if VLC isn't installed.</summary>
    public static IFilmReader? TryOpen(string file) => VlcLibrary.Instance is { } library ? new VlcReader(library, file) : null;

    public void Play()
    {
        isPaused = false;
        if (isOver) Time = 0; // This also restarts VLC.
    }

    public void Pause()
    {
        isPaused = true;
        player.SetPause(true); // There is no next update while the window is minimised.
    }

    void Restart()
    {
        player.Stop();
        isOver = false;
        player.Play();
    }

    // ---- Once per frame of the game ----

    public void Advance(float seconds, float volume)
    {
        // This is read before ShowNewFrame, because VLC may decode a film's only frame and end the film between the two lines. The next
        // update then shows the frame.
        var hasEnded = isOver;
        ShowNewFrame(); // Comes before UpdatePlayer, which gives up a film that has played for long without a picture.
        if (hasEnded && Picture == null) hasFailed = true;

        // LimitLoudness seeks, which would discard a frame that hasn't been shown yet. Some films have only one.
        var canLimitLoudness = Picture != null && measuringLoudness.IsCompleted;
        if (canLimitLoudness && !isLoudnessLimited) LimitLoudness(measuringLoudness.Result);
        if (player.State is VLCState.Playing or VLCState.Paused) UpdatePlayer(seconds, volume);
    }

    /// <summary>Turns down a film that is louder than <see cref="MaxLoudness"/>. Quieter films stay as they are.</summary>
    void LimitLoudness(double loudness)
    {
        var change = (float)Math.Min(MaxLoudness - loudness, 0);
        SetPreamp(NeutralPreamp + change);
        wantedTime = 0; // VLC has already prepared up to a second of almost silent sound. A seek discards it.
        isLoudnessLimited = true;
    }

    void SetPreamp(float decibels)
    {
        using var equalizer = new Equalizer();
        equalizer.SetPreamp(decibels);
        player.SetEqualizer(equalizer);
    }

    /// <summary>
    /// Passes seeks, pauses and the volume on to VLC. This happens in every frame, because VLC ignores commands until it is running.
    /// </summary>
    void UpdatePlayer(float seconds, float volume)
    {
        Length = Math.Max(0, player.Length / 1000.0);
        if (wantedTime is { } time) Seek(time, seconds);

        // During a pause, VLC keeps playing silently until the first frame or the frame after a seek is visible.
        var isGamePaused = seconds == 0;
        var shouldPause = isPaused || isGamePaused;
        var canPause = wantedTime == null && Picture != null;
        SetPlayerPaused(shouldPause && canPause);
        SetVolume(shouldPause ? 0 : volume);

        var isPictureMissing = Picture == null && PlayerTime > MaxPictureDelay;
        if (isPictureMissing) hasFailed = true;
    }

    void Seek(double time, float seconds)
    {
        // VLC plays on during a seek, so it soon passes the requested position. Before the request, it can already be past it, if the child
        // goes back by a second.
        var secondsPastTarget = PlayerTime - time;
        var hasArrived = hasRequestedSeek && secondsPastTarget is > 0 and < SeekTolerance;
        if (hasArrived)
        {
            wantedTime = null;
            return;
        }
        // A new seek begins with 0 seconds, so it is due as soon as any time passes. While the game is paused, none does.
        secondsUntilSeek -= seconds;
        var isRequestDue = secondsUntilSeek < 0;
        if (!isRequestDue) return;
        player.Time = (long)(time * 1000);
        hasRequestedSeek = true;
        secondsUntilSeek = SeekRetryDelay;
    }

    void SetPlayerPaused(bool shouldPause)
    {
        var isPlaying = player.State == VLCState.Playing;
        var shouldPlay = !shouldPause;
        if (isPlaying != shouldPlay) player.SetPause(shouldPause);
    }

    void SetVolume(float volume)
    {
        if (volume == currentVolume) return;
        currentVolume = volume;
        player.Volume = (int)(volume * 100);
    }

    /// <summary>Shows the latest frame from the decoder, if there is a new one.</summary>
    void ShowNewFrame()
    {
        if (frames.Take() is not { } picture) return;
        Picture = picture;
        Size = FindDisplaySize() ?? picture.Size;
    }

    /// <summary>Returns the film's display size, or null if VLC doesn't know it yet.</summary>
    Vector2? FindDisplaySize()
    {
        var shownTrackId = player.VideoTrack;
        var videoTracks = media.Tracks.Where(track => track.TrackType == TrackType.Video).ToArray();
        if (videoTracks.Length == 0) return null;
        // Uses the first video track if no track has the right id, which happens in some WMV and TS films.
        var shownTrack = videoTracks.FirstOrDefault(track => track.Id == shownTrackId, defaultValue: videoTracks[0]);
        var video = shownTrack.Data.Video;
        if (video.Width == 0 || video.Height == 0) return null;

        // The pixels of some films aren't square.
        var hasPixelProportions = video.SarNum > 0 && video.SarDen > 0;
        var pixelWidth = hasPixelProportions ? video.SarNum / (float)video.SarDen : 1;
        var size = new Vector2(video.Width * pixelWidth, video.Height);
        // The enumeration lists the orientations that swap width and height last, beginning with LeftTop.
        var isOnItsSide = video.Orientation >= VideoOrientation.LeftTop;
        return isOnItsSide ? new(size.Y, size.X) : size;
    }

    // ---- Closing the film ----

    /// <summary>Stops VLC on a background thread, because that takes up to a second.</summary>
    public void Dispose()
    {
        closing.Cancel();
        player.Volume = 0;
        Task.Run(Close);
    }

    /// <summary>
    /// Stops the player and frees VLC's objects. The player has to stop first, so that VLC doesn't write frames into freed memory.
    /// </summary>
    void Close()
    {
        player.Stop();
        player.EndReached -= OnEnd;
        player.EncounteredError -= OnError;
        player.Dispose();
        media.Dispose();
    }

    // ---- Called on VLC's threads ----

    void OnEnd(object? player, EventArgs end) => isOver = true;
    void OnError(object? player, EventArgs fault) => hasFailed = true;
}
