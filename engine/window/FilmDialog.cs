using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Whale.Engine;

/// <summary>The desktop's own dialog for choosing a film. On Linux it needs zenity or a desktop portal.</summary>
public static unsafe class FilmDialog
{
    /// <summary>File extensions of films, separated by semicolons.</summary>
    public const string Extensions = "mp4;avi;mov;3gp;mkv;wmv;flv;webm;mpg;mpeg;m4v;ogv;rmvb;vob;ts";

    /// <summary>
    /// Within this time, a second call counts as a double click and opens no other dialog. A later call does, because the first dialog can
    /// vanish behind the app on Linux desktops without a portal.
    /// </summary>
    static readonly TimeSpan DoubleClickTime = TimeSpan.FromSeconds(2);

    // SDL reads the filters and the folder while the dialog is open, so their memory is never freed or moved.
    static readonly SDL_DialogFileFilter[] Filters = GC.AllocateArray<SDL_DialogFileFilter>(2, pinned: true);
    static readonly byte* VideoFolder;

    /// <summary>Guards <see cref="choice"/> and <see cref="openDialogs"/>, because dialogs report from any thread.</summary>
    static readonly Lock Guard = new();

    /// <summary>The film for which the app waits. All open dialogs share it, so it doesn't matter in which one the user chooses.</summary>
    static TaskCompletionSource<string?> choice = CreateChoice();

    static int openDialogs;

    /// <summary>Timestamp of the <see cref="Stopwatch"/> when the latest dialog was opened.</summary>
    static long openingTimestamp;

    static FilmDialog()
    {
        Filters[0] = new() { name = ToNative("视频"), pattern = ToNative(Extensions) };
        Filters[1] = new() { name = ToNative("所有文件"), pattern = ToNative("*") };
        var folder = Environment.GetFolderPath(Environment.SpecialFolder.MyVideos, Environment.SpecialFolderOption.DoNotVerify);
        // Without the separator, zenity would take the folder for a file, and open the folder that contains it.
        VideoFolder = ToNative(folder + Path.DirectorySeparatorChar);
    }

    static byte* ToNative(string text) => (byte*)Marshal.StringToCoTaskMemUTF8(text);

    static TaskCompletionSource<string?> CreateChoice() => new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>
    /// Opens the dialog in the user's video folder. Returns the path of the film that the user chooses, in this dialog or in an earlier one
    /// that is still open. Returns null when the last open dialog is cancelled.
    /// </summary>
    public static Task<string?> Open()
    {
        lock (Guard)
        {
            var isDoubleClick = Stopwatch.GetElapsedTime(openingTimestamp) < DoubleClickTime;
            if (choice.Task.IsCompleted) choice = CreateChoice();
            else if (isDoubleClick) return choice.Task;
            openDialogs++;
        }
        var window = SDL_GL_GetCurrentWindow();
        // The array is never moved, even after this block. Here, "fixed" only returns its address.
        fixed (SDL_DialogFileFilter* filters = Filters)
            SDL_ShowOpenFileDialog(&ReceiveChoice, userdata: 0, window, filters, Filters.Length, VideoFolder, allow_many: false);
        openingTimestamp = Stopwatch.GetTimestamp();
        return choice.Task;
    }

    /// <summary>Receives the chosen file, on any thread. If the user cancels, the path is null or, from zenity, empty.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void ReceiveChoice(nint data, byte** files, int filter)
    {
        lock (Guard)
        {
            openDialogs--;
            var hasFailed = files == null;
            var path = hasFailed ? null : Marshal.PtrToStringUTF8((nint)files[0]);
            var isChosen = !string.IsNullOrEmpty(path);
            if (isChosen)
            {
                choice.TrySetResult(path);
                return;
            }

            // The user may still choose a film in another dialog.
            if (openDialogs > 0) return;
            if (hasFailed) choice.TrySetException(new IOException(SDL_GetError()));
            else choice.TrySetResult(null);
        }
    }
}
