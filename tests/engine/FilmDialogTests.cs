using System.Diagnostics;
using SDL;

namespace Whale.Tests.Engine;

public sealed class FilmDialogTests : IDisposable
{
    readonly string? path = Environment.GetEnvironmentVariable("PATH");
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("whale-");

    public void Dispose()
    {
        SetPath(path);
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task A_new_dialog_opens_after_the_first_one_has_vanished_behind_the_app()
    {
        // A stand-in for zenity, which shows the dialog. The first dialog stays open until the file "closed" exists. The second one
        // returns a film.
        var program = Path.Combine(folder.FullName, "zenity");
        File.WriteAllText(program, $"""
            #!/bin/sh
            [ "$1" = --version ] && echo 3.44.0 && exit
            cd '{folder.FullName}'
            mkdir opened 2> /dev/null || exec echo /film.mp4
            until [ -e closed ]; do sleep 0.1; done
            """);
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        SetPath(folder.FullName + Path.PathSeparator + path);

        var (vanished, sameDialog) = Display.Use(_ => (FilmDialog.Open(), FilmDialog.Open()));
        Assert.Same(vanished, sameDialog);
        var clock = Stopwatch.StartNew();
        while (!Directory.Exists(Path.Combine(folder.FullName, "opened")) || clock.Elapsed.TotalSeconds < 2.1) await Task.Delay(50);
        Assert.Equal("/film.mp4", await Display.Use(_ => FilmDialog.Open()).WaitAsync(Play.Patience));
        Assert.False(vanished.IsCompleted);

        File.WriteAllText(Path.Combine(folder.FullName, "closed"), "");
        Assert.Null(await vanished.WaitAsync(Play.Patience));
    }

    /// <summary>Changes where SDL looks for programs. Environment variables that .NET sets don't reach SDL.</summary>
    static void SetPath(string? path)
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_FILE_DIALOG_DRIVER, "zenity");
        SDL3.SDL_setenv_unsafe("PATH", path, 1);
    }
}
