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

    /// <summary>Completes when the user closes the latest dialog.</summary>
    static Task<string?>? latestChoice;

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

    /// <summary>
    /// Opens the dialog in the user's video folder. Returns the path of the chosen film, or null if the user cancels. A second call right
    /// after the first one, as by a double click, returns the same task.
    /// </summary>
    public static Task<string?> Open()
    {
        var isDoubleClick = Stopwatch.GetElapsedTime(openingTimestamp) < DoubleClickTime;
        if (latestChoice is { IsCompleted: false } && isDoubleClick) return latestChoice;

        var choice = new TaskCompletionSource<string?>(TaskCreationOptions.RunContinuationsAsynchronously);
        latestChoice = choice.Task;
        var handle = GCHandle.ToIntPtr(GCHandle.Alloc(choice));
        var window = SDL_GL_GetCurrentWindow();
        // The array is never moved, even after this block. Here, "fixed" only returns its address.
        fixed (SDL_DialogFileFilter* filters = Filters)
            SDL_ShowOpenFileDialog(&ReceiveChoice, handle, window, filters, Filters.Length, VideoFolder, allow_many: false);
        openingTimestamp = Stopwatch.GetTimestamp();
        return choice.Task;
    }

    /// <summary>Receives the chosen file, on any thread. If the user cancels, the path is null or, from zenity, empty.</summary>
    /// <param name="data">Handle of the task source of this dialog.</param>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void ReceiveChoice(nint data, byte** files, int filter)
    {
        var handle = GCHandle.FromIntPtr(data);
        var choice = (TaskCompletionSource<string?>)handle.Target!;
        handle.Free();
        if (files == null)
        {
            choice.SetException(new IOException(SDL_GetError()));
            return;
        }
        var path = Marshal.PtrToStringUTF8((nint)files[0]);
        choice.SetResult(string.IsNullOrEmpty(path) ? null : path);
    }
}
