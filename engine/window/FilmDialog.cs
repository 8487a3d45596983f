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

    static TaskCompletionSource<string?>? choice;

    static FilmDialog()
    {
        Filters[0] = new() { name = Native("视频"), pattern = Native(Extensions) };
        Filters[1] = new() { name = Native("所有文件"), pattern = Native("*") };
    }

    /// <summary>
    /// Opens the dialog in the user's video folder. Returns the path of the chosen film, or null if the user cancels. While the dialog is
    /// open, a second call returns the same task.
    /// </summary>
    public static Task<string?> Open()
    {
        if (choice is { Task.IsCompleted: false }) return choice.Task;
        choice = new(TaskCreationOptions.RunContinuationsAsynchronously);
        fixed (SDL_DialogFileFilter* filters = Filters)
            SDL_ShowOpenFileDialog(&Receive, 0, SDL_GL_GetCurrentWindow(), filters, Filters.Length, Folder, false);
        return choice.Task;
    }

    static byte* Native(string text) => (byte*)Marshal.StringToCoTaskMemUTF8(text);

    /// <summary>Receives the chosen file, on any thread. If the user cancels, the path is null or, from zenity, empty.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Receive(nint data, byte** files, int filter)
    {
        if (files == null) choice!.SetException(new IOException(SDL_GetError()));
        else choice!.SetResult(Marshal.PtrToStringUTF8((nint)files[0]) is { Length: > 0 } path ? path : null);
    }
}
