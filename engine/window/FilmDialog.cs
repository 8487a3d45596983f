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

    // SDL reads the filters and the folder while the dialog is open, so their memory is never freed or moved.
    static readonly SDL_DialogFileFilter[] Filters = GC.AllocateArray<SDL_DialogFileFilter>(2, pinned: true);
    static readonly byte* Folder = Native(Environment.GetFolderPath(
        Environment.SpecialFolder.MyVideos, Environment.SpecialFolderOption.DoNotVerify) + Path.DirectorySeparatorChar);

    /// <summary>
    /// Time after which another call opens a new dialog, because the first one can vanish behind the app on Linux desktops without a
    /// portal.
    /// </summary>
    static readonly TimeSpan DoubleClickTime = TimeSpan.FromSeconds(2);

    static Task<string?>? choice;
    static long openingTime;

    static FilmDialog()
    {
        Filters[0] = new() { name = Native("视频"), pattern = Native(Extensions) };
        Filters[1] = new() { name = Native("所有文件"), pattern = Native("*") };
    }

    /// <summary>
    /// Opens the dialog in the user's video folder. Returns the path of the chosen film, or null if the user cancels. A second call right
    /// after the first one, as by a double click, returns the same task.
    /// </summary>
    public static Task<string?> Open()
    {
        if (choice is { IsCompleted: false } && Stopwatch.GetElapsedTime(openingTime) < DoubleClickTime) return choice;
        var answer = new TaskCompletionSource<string?>(TaskCreationOptions.RunContinuationsAsynchronously);
        choice = answer.Task;
        var handle = GCHandle.ToIntPtr(GCHandle.Alloc(answer));
        fixed (SDL_DialogFileFilter* filters = Filters)
            SDL_ShowOpenFileDialog(&Receive, handle, SDL_GL_GetCurrentWindow(), filters, Filters.Length, Folder, false);
        openingTime = Stopwatch.GetTimestamp();
        return answer.Task;
    }

    static byte* Native(string text) => (byte*)Marshal.StringToCoTaskMemUTF8(text);

    /// <summary>Receives the chosen file, on any thread. If the user cancels, the path is null or, from zenity, empty.</summary>
    /// <param name="data">Handle of the task source of this dialog.</param>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Receive(nint data, byte** files, int filter)
    {
        var handle = GCHandle.FromIntPtr(data);
        var answer = (TaskCompletionSource<string?>)handle.Target!;
        handle.Free();
        if (files == null) answer.SetException(new IOException(SDL_GetError()));
        else answer.SetResult(Marshal.PtrToStringUTF8((nint)files[0]) is { Length: > 0 } path ? path : null);
    }
}
