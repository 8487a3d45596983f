using System.Diagnostics;
using SDL;

namespace Whale.Tests.Engine;

public sealed class FilmDialogTests : IDisposable
{
    /// <summary>The dialog treats a second call within two seconds as a double click. This is a little longer.</summary>
    static readonly TimeSpan AfterDoubleClickTime = TimeSpan.FromSeconds(2.1);

    readonly string? originalPath = Environment.GetEnvironmentVariable("PATH");
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("whale-");

    public void Dispose()
    {
        UseZenityFrom(originalPath);
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task A_new_dialog_opens_after_the_first_one_has_vanished_behind_the_app()
    {
        var folderThatDialogCreates = Path.Combine(folder.FullName, "opened");
        var fileThatClosesDialog = Path.Combine(folder.FullName, "closed");
        ReplaceZenity();

        // The second call follows at once, as by a double click, so it opens no other dialog.
        var (vanishedDialog, sameDialog) = Display.Use(_ => (FilmDialog.Open(), FilmDialog.Open()));
        Assert.Same(vanishedDialog, sameDialog);

        var clock = Stopwatch.StartNew();
        while (!Directory.Exists(folderThatDialogCreates) || clock.Elapsed < AfterDoubleClickTime) await Task.Delay(50);
        var newDialog = Display.Use(_ => FilmDialog.Open());
        Assert.Equal("/film.mp4", await newDialog.WaitAsync(Play.Patience));
        Assert.False(vanishedDialog.IsCompleted);

        File.WriteAllText(fileThatClosesDialog, "");
        Assert.Null(await vanishedDialog.WaitAsync(Play.Patience));
    }

    /// <summary>
    /// Installs a stand-in for zenity, which shows the dialog. The first dialog creates the folder "opened", and stays open until the file
    /// "closed" exists. The second one returns a film.
    /// </summary>
    void ReplaceZenity()
    {
        var program = Path.Combine(folder.FullName, "zenity");
        File.WriteAllText(program, $"""
            #!/bin/sh
            [ "$1" = --version ] && echo 3.44.0 && exit
            cd '{folder.FullName}'
            # Only the first dialog can create this folder.
            mkdir opened 2> /dev/null || exec echo /film.mp4
            until [ -e closed ]; do sleep 0.1; done
            """);
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        UseZenityFrom(folder.FullName + Path.PathSeparator + originalPath);
    }

    /// <summary>
    /// Makes SDL open its dialogs with the program zenity, and look for it in these folders. SDL doesn't see environment variables that are
    /// set with .NET.
    /// </summary>
    static void UseZenityFrom(string? path)
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_FILE_DIALOG_DRIVER, "zenity");
        SDL3.SDL_setenv_unsafe("PATH", path, overwrite: 1);
    }
}
