using System.Runtime.InteropServices;
using LibVLCSharp.Shared;
using Microsoft.Win32;

namespace Whale.Media.Film;

/// <summary>Decodes films with the VLC library, which uses its own threads and keeps sound and video in sync.</summary>
sealed class VlcReader : IFilmReader
{
    /// <summary>Maximum size of the decoded video frames. Larger films are scaled down.</summary>
    const float MaxWidth = 1280, MaxHeight = 720;

    /// <summary>
    /// The bytes per row and the number of rows of a frame buffer are multiples of this number, because decoders write whole blocks.
    /// </summary>
    const int Block = 32;

    /// <summary>Seconds after which a seek is repeated, because VLC may lose it on a busy computer.</summary>
    const float SeekRetryDelay = 3;

    /// <summary>A film that has played for this many seconds without showing a frame counts as damaged.</summary>
    const float MaxPictureDelay = 5;

    /// <summary>A seek counts as complete when the film is at most this many seconds past the requested position.</summary>
    const double SeekTolerance = 2;

    /// <summary>Maximum loudness of a film in LUFS. It is similar to that of the games, so that a film doesn't startle the child.</summary>
    const double MaxLoudness = -23;

    /// <summary>Preamp value at which VLC's equalizer doesn't change the volume, in decibels.</summary>
    const float Unchanged = 12;

    static readonly Lazy<LibVLC?> Library = new(Load);

    readonly LibVLCSharp.Shared.Media media;
    readonly MediaPlayer player;
    readonly CancellationTokenSource closing = new();
    readonly Task<double> measuring;

    // Triple buffering: the decoder writes one frame while another one is shown. The third buffer holds the latest finished frame.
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

    /// <summary>Whether the VLC library is installed.</summary>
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

    /// <summary>Turns down a film that is louder than <see cref="MaxLoudness"/>. Quieter films stay as they are.</summary>
    void LimitLoudness(double loudness)
    {
        using var equalizer = new Equalizer();
        equalizer.SetPreamp(Unchanged + (float)Math.Min(MaxLoudness - loudness, 0));
        player.SetEqualizer(equalizer);
        isLevelled = true;
    }

    /// <summary>
    /// Passes seeks, pauses and the volume on to VLC. This happens in every frame, because VLC ignores commands until it is running.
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

    /// <summary>Returns the film's display size, or null if VLC doesn't know it yet.</summary>
    Vector2? FindSize()
    {
        var shown = player.VideoTrack;
        var tracks = media.Tracks.Where(track => track.TrackType == TrackType.Video).ToArray();
        // Uses the first video track if no track has the right id, which happens in some WMV and TS films.
        var track = tracks.FirstOrDefault(track => track.Id == shown, tracks.FirstOrDefault()).Data.Video;
        if (track.Width == 0 || track.Height == 0) return null;
        var stretch = track.SarNum > 0 && track.SarDen > 0 ? track.SarNum / (float)track.SarDen : 1;
        var (width, height) = (track.Width * stretch, (float)track.Height);
        return track.Orientation >= VideoOrientation.LeftTop ? new(height, width) : new(width, height);
    }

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

    void Restart()
    {
        player.Stop();
        isOver = false;
        player.Play();
    }

    // ---- Called on VLC's threads ----

    void OnEnd(object? player, EventArgs end) => isOver = true;
    void OnError(object? player, EventArgs fault) => hasFailed = true;

    /// <summary>Tells VLC the format and the size of the decoded video frames. VLC scales the film to this size.</summary>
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

    // ---- The VLC library ----

    static LibVLC? Load()
    {
        // The app would crash if it ended while the library loads, so the exit waits for the library.
        AppDomain.CurrentDomain.ProcessExit += (_, _) => _ = Library.Value;
        // LibVLCSharp looks for a file name that Debian's package of the library doesn't have.
        NativeLibrary.SetDllImportResolver(typeof(LibVLC).Assembly, (name, _, _) =>
            name == "libvlc" && NativeLibrary.TryLoad("libvlc.so.5", out var library) ? library : 0);
        var hasSound = !OperatingSystem.IsLinux() || Directory.Exists("/dev/snd") || Environment.GetEnvironmentVariable("PULSE_SERVER") != null;
        try
        {
            if (OperatingSystem.IsWindows())
                Core.Initialize(Registry.GetValue(@"HKEY_LOCAL_MACHINE\SOFTWARE\VideoLAN\VLC", "InstallDir", null) as string
                    ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.ProgramFiles), "VideoLAN", "VLC"));
            return hasSound ? new LibVLC("--quiet") : new LibVLC("--quiet", "--no-audio");
        }
        catch (Exception error) when (error is DllNotFoundException or VLCException or TypeInitializationException)
        {
            return null;
        }
    }
}
