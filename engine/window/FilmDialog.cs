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

    /// <summary>The types of files in the dialog. SDL reads them until the dialog closes, so their memory is never freed or moved.</summary>
    static readonly SDL_DialogFileFilter[] Filters = GC.AllocateArray<SDL_DialogFileFilter>(2, pinned: true);

    static TaskCompletionSource<string?>? choice;

    static FilmDialog() => (Filters[0], Filters[1]) = (Filter("视频", Extensions), Filter("所有文件", "*"));

    /// <summary>
    /// Opens the dialog in the user's video folder. Returns the path of the chosen film, or null if the user cancels. While the dialog is
    /// open, a second call returns the same task.
    /// </summary>
    public static Task<string?> Open()
    {
        if (choice is { Task.IsCompleted: false }) return choice.Task;
        choice = new(TaskCreationOptions.RunContinuationsAsynchronously);
        var folder = Environment.GetFolderPath(Environment.SpecialFolder.MyVideos);
        fixed (SDL_DialogFileFilter* filters = Filters)
            SDL_ShowOpenFileDialog(&Receive, 0, SDL_GL_GetCurrentWindow(), filters, Filters.Length, folder + Path.DirectorySeparatorChar, false);
        return choice.Task;
    }

    static SDL_DialogFileFilter Filter(string name, string extensions) =>
        new() { name = (byte*)Marshal.StringToCoTaskMemUTF8(name), pattern = (byte*)Marshal.StringToCoTaskMemUTF8(extensions) };

    /// <summary>Receives the chosen file. SDL calls this on any thread. After a cancellation, the path is null or, from zenity, empty.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Receive(nint data, byte** files, int filter)
    {
        if (files == null) choice!.SetException(new IOException(SDL_GetError()));
        else choice!.SetResult(Marshal.PtrToStringUTF8((nint)files[0]) is { Length: > 0 } path ? path : null);
    }
}
