using System.Runtime.InteropServices;
using LibVLCSharp.Shared;

namespace Whale.Media.Film;

/// <summary>Reads every film that the VLC library knows. It decodes on threads of its own and keeps sound and pictures together.</summary>
sealed class VlcReader : IFilmReader
{
    /// <summary>Larger films are made smaller while they are decoded.</summary>
    const float MaxWidth = 1280, MaxHeight = 720;

    /// <summary>Decoders write rows of so many bytes at a time, and so many rows.</summary>
    const int Block = 32;

    /// <summary>Seconds after which a busy player is told again where to go, since it may lose what it was told.</summary>
    const float SeekRetryDelay = 3;

    /// <summary>Seconds that a film may run without a picture before it counts as damaged.</summary>
    const float MaxPictureDelay = 5;

    /// <summary>Seconds within which the player's time has to lie after a jump. Before, it may still be that of the old place.</summary>
    const double SeekTolerance = 2;

    /// <summary>How loud a film may be, in LUFS. Games are hardly louder, and who has turned the computer up for them isn't startled.</summary>
    const double MaxLoudness = -23;

    /// <summary>The equalizer leaves everything as it is at this value, in decibels.</summary>
    const float Unchanged = 12;

    static readonly Lazy<LibVLC?> Library = new(Load);

    readonly LibVLCSharp.Shared.Media media;
    readonly MediaPlayer player;
    readonly CancellationTokenSource closing = new();
    readonly Task<double> measuring;

    // The decoder writes one picture while another one is shown. They change places through the third.
    readonly Lock exchange = new();
    uint[] written = [], finished = [], shown = [];
    (int Width, int Height) size;
    bool hasNewPicture;

    volatile bool isOver;
    volatile bool hasFailed;
    bool isPaused = true;
    double? wantedTime;
    float sinceSeek = SeekRetryDelay;
    float loudness = -1;
    bool isLevelled;

    internal VlcReader(LibVLC library, string file)
    {
        measuring = Task.Run(() => LoudnessMeter.Of(library, file, closing.Token));
        media = new(library, file, FromType.FromPath);
        player = new MediaPlayer(media);
        player.SetVideoFormatCallbacks(SetFormat, null);
        player.SetVideoCallbacks(ProvideBuffer, null, Finish);
        player.EndReached += OnEnd;
        player.EncounteredError += OnError;
        player.Play();
    }

    /// <summary>Whether this machine has what reads films.</summary>
    public static bool IsInstalled => Library.Value != null;

    public FilmState State =>
        hasFailed || isOver && Picture == null ? FilmState.Failed
        : Picture == null || !isLevelled ? FilmState.Loading
        : isOver ? FilmState.Over
        : isPaused ? FilmState.Paused : FilmState.Playing;

    public FilmFault Fault => FilmFault.Unreadable;
    public LiveArt? Picture { get; private set; }
    public Vector2 Size { get; private set; }
    public double Length { get; private set; }

    public double Time
    {
        get => wantedTime ?? (isOver ? Length : PlayerTime);
        set
        {
            (wantedTime, sinceSeek) = (value, SeekRetryDelay);
            if (isOver) Restart();
        }
    }

    double PlayerTime => Math.Max(0, player.Time / 1000.0);

    public static IFilmReader Open(string file)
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
        return Library.Value is { } library ? new VlcReader(library, file) : new FaultyReader(FilmFault.NoDecoder);
    }

    public void Play()
    {
        isPaused = false;
        if (isOver) Time = 0;
    }

    public void Pause() => isPaused = true;

    public void Advance(float seconds, float volume)
    {
        if (!isLevelled && measuring.IsCompleted) LimitLoudness(measuring.Result);
        if (player.State is VLCState.Playing or VLCState.Paused) UpdatePlayer(seconds, volume);
        lock (exchange)
        {
            if (!hasNewPicture) return;
            hasNewPicture = false;
            (shown, finished) = (finished, shown.Length == finished.Length ? shown : MakeBuffer(finished.Length));
            if (Picture?.Size != new Vector2(size.Width, size.Height)) Picture = new(size.Width, size.Height);
            Picture.Frame = shown;
        }
        Size = FindSize() ?? Picture.Size;
    }

    /// <summary>Turns a loud film down. What is spoken softly in another one stays as it is.</summary>
    void LimitLoudness(double heard)
    {
        using var equalizer = new Equalizer();
        equalizer.SetPreamp(Unchanged + (float)Math.Min(MaxLoudness - heard, 0));
        player.SetEqualizer(equalizer);
        isLevelled = true;
    }

    /// <summary>
    /// The player does what it is told only once it runs, so it is told whenever it does something else. A paused one shows no other
    /// picture, so it runs unheard until the one that is wanted has come. While the game's time stands still, so does the film.
    /// </summary>
    void UpdatePlayer(float seconds, float volume)
    {
        var isHeld = isPaused || seconds == 0;
        Length = Math.Max(0, player.Length / 1000.0);
        if (wantedTime is { } time)
        {
            if (PlayerTime - time is > 0 and < SeekTolerance) wantedTime = null;
            else if ((sinceSeek += seconds) > SeekRetryDelay)
            {
                player.Time = (long)(time * 1000);
                sinceSeek = 0;
            }
        }
        var isStill = isHeld && wantedTime == null && Picture != null;
        if (player.State == VLCState.Playing == isStill) player.SetPause(isStill);
        if (isHeld) volume = 0;
        if (volume != loudness) player.Volume = (int)((loudness = volume) * 100);
        if (Picture == null && PlayerTime > MaxPictureDelay) hasFailed = true;
    }

    /// <summary>What the film itself says about its size. Some tell it only after their first pictures.</summary>
    Vector2? FindSize()
    {
        var shown = player.VideoTrack;
        // Films that are WMV or TS have other numbers here than there.
        var tracks = media.Tracks.Where(track => track.TrackType == TrackType.Video).ToArray();
        var track = tracks.FirstOrDefault(track => track.Id == shown, tracks.FirstOrDefault()).Data.Video;
        if (track.Width == 0 || track.Height == 0) return null;
        var stretch = track.SarNum > 0 && track.SarDen > 0 ? track.SarNum / (float)track.SarDen : 1;
        var (width, height) = (track.Width * stretch, (float)track.Height);
        return track.Orientation >= VideoOrientation.LeftTop ? new(height, width) : new(width, height);
    }

    /// <summary>Closes it beside the game, since the player takes up to a second to stop.</summary>
    public void Dispose()
    {
        closing.Cancel();
        player.Volume = 0;
        Task.Run(Close);
    }

    /// <summary>
    /// Stops first: a player that is disposed of while it runs no longer asks where to write, and writes anywhere. What still listens to
    /// it would be kept for ever.
    /// </summary>
    void Close()
    {
        player.Stop();
        player.EndReached -= OnEnd;
        player.EncounteredError -= OnError;
        player.Dispose();
        media.Dispose();
    }

    void Restart()
    {
        player.Stop();
        isOver = false;
        player.Play();
    }

    // ---- On the decoder's threads ----

    void OnEnd(object? player, EventArgs end) => isOver = true;
    void OnError(object? player, EventArgs fault) => hasFailed = true;

    /// <summary>The picture fills any room that it gets. The size that is offered is a little larger than the film's.</summary>
    uint SetFormat(ref nint reader, nint format, ref uint width, ref uint height, ref uint rowLength, ref uint rows)
    {
        Marshal.Copy("RGBA"u8.ToArray(), 0, format, 4);
        var scale = MathF.Min(1, MathF.Min(MaxWidth / width, MaxHeight / height));
        width = Math.Max(1, (uint)(width * scale) * 4 / Block) * Block / 4;
        height = Math.Max(1, (uint)(height * scale));
        (rowLength, rows) = (width * 4, (height + Block - 1) / Block * Block);
        lock (exchange)
        {
            size = ((int)width, (int)height);
            (written, finished) = (MakeBuffer((int)(width * rows)), MakeBuffer((int)(width * rows)));
            hasNewPicture = false;
        }
        return 1;
    }

    static uint[] MakeBuffer(int pixels) => GC.AllocateArray<uint>(pixels, pinned: true);

    nint ProvideBuffer(nint reader, nint planes)
    {
        Marshal.WriteIntPtr(planes, Marshal.UnsafeAddrOfPinnedArrayElement(written, 0));
        return 0;
    }

    void Finish(nint reader, nint picture)
    {
        lock (exchange)
        {
            (written, finished) = (finished, written);
            hasNewPicture = true;
        }
    }

    // ---- The library ----

    static LibVLC? Load()
    {
        // The app may be closed right after a page with films was opened. To end while the library loads would be a crash.
        AppDomain.CurrentDomain.ProcessExit += (_, _) => _ = Library.Value;
        // Debian has the library without the short name that is looked for.
        NativeLibrary.SetDllImportResolver(typeof(LibVLC).Assembly, (name, _, _) =>
            name == "libvlc" && NativeLibrary.TryLoad("libvlc.so.5", out var library) ? library : 0);
        var hasSound = !OperatingSystem.IsLinux() || Directory.Exists("/dev/snd") || Environment.GetEnvironmentVariable("PULSE_SERVER") != null;
        try
        {
            if (OperatingSystem.IsWindows()) Core.Initialize(Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.ProgramFiles), "VideoLAN", "VLC"));
            return hasSound ? new LibVLC("--quiet") : new LibVLC("--quiet", "--no-audio");
        }
        catch (Exception error) when (error is DllNotFoundException or VLCException or TypeInitializationException)
        {
            return null;
        }
    }
}
