using SDL;

namespace Whale.Tests.Engine;

public sealed class FilmDialogTests : IDisposable
{
    /// <summary>The dialog treats a second call within two seconds as a double click. This is a little longer.</summary>
    static readonly TimeSpan AfterDoubleClickTime = TimeSpan.FromSeconds(2.1);

    /// <summary>Instead of a film, makes a dialog crash.</summary>
    const string Crash = "crash";

    readonly string? originalPath = Environment.GetEnvironmentVariable("PATH");
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("whale-");

    public FilmDialogTests() => ReplaceZenity();

    public void Dispose()
    {
        UseZenityFrom(originalPath);
        folder.Delete(recursive: true);
    }

    /// <summary>The first dialog can vanish behind the app. A second click then opens another one, and the user may find both.</summary>
    [Theory]
    [InlineData("dialog1", "dialog2")]
    [InlineData("dialog2", "dialog1")]
    public async Task A_film_can_be_chosen_in_either_of_two_open_dialogs(string usedDialog, string otherDialog)
    {
        var film = await OpenTwoDialogs();
        Close(usedDialog, "/film.mp4");
        Assert.Equal("/film.mp4", await film.WaitAsync(Play.Patience));
        Close(otherDialog, film: ""); // The app counts its open dialogs, so none may stay open for the next test.
    }

    [Theory]
    [InlineData("")] // cancelled
    [InlineData(Crash)]
    public async Task A_film_can_still_be_chosen_after_one_of_two_dialogs_was_closed(string answer)
    {
        var film = await OpenTwoDialogs();
        Close("dialog2", answer);
        await Task.Delay(500); // Time for the app to receive the answer.
        Close("dialog1", "/film.mp4");
        Assert.Equal("/film.mp4", await film.WaitAsync(Play.Patience));
    }

    [Fact]
    public async Task A_double_click_opens_only_one_dialog()
    {
        // Both clicks are in one call, because between two calls, another test can use the display for longer than a double click takes.
        var (film, filmOfSecondClick) = Display.Use(static _ => (FilmDialog.Open(), FilmDialog.Open()));
        Assert.Same(film, filmOfSecondClick);
        await UntilVisible("dialog1");

        Close("dialog1", film: "");
        Assert.Null(await film.WaitAsync(Play.Patience));
        Assert.False(IsVisible("dialog2"));
    }

    /// <summary>Returns the app's task that waits until a film is chosen in either dialog.</summary>
    async Task<Task<string?>> OpenTwoDialogs()
    {
        _ = OpenDialog();
        await UntilVisible("dialog1");
        await Task.Delay(AfterDoubleClickTime);
        var film = OpenDialog();
        await UntilVisible("dialog2");
        return film;
    }

    static Task<string?> OpenDialog() => Display.Use(_ => FilmDialog.Open());

    // ---- A stand-in for zenity, the program that shows the dialog ----

    /// <summary>
    /// Installs the stand-in. The first dialog creates the folder "dialog1", and the second one "dialog2". Each stays open until its folder
    /// contains the file "choice", and then returns the film that is named there.
    /// </summary>
    void ReplaceZenity()
    {
        var program = Path.Combine(folder.FullName, "zenity");
        File.WriteAllText(program, $"""
            #!/bin/sh
            # SDL asks for the version before it opens a dialog.
            [ "$1" = --version ] && echo 3.44.0 && exit
            cd '{folder.FullName}'
            if mkdir dialog1 2> /dev/null; then
              dialog=dialog1
            else # The folder of the first dialog exists already.
              dialog=dialog2
              mkdir dialog2
            fi
            # When the test has ended, its folder is gone.
            until [ -e $dialog/choice ] || [ ! -e $dialog ]; do sleep 0.1; done
            [ "$(cat $dialog/choice)" != {Crash} ] || kill -SEGV $$
            cat $dialog/choice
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

    bool IsVisible(string dialog) => Directory.Exists(Path.Combine(folder.FullName, dialog));

    async Task UntilVisible(string dialog)
    {
        while (!IsVisible(dialog)) await Task.Delay(50);
    }

    /// <param name="film">The chosen film, "" if the user cancels, or <see cref="Crash"/>.</param>
    void Close(string dialog, string film)
    {
        // The file is complete when it gets its name, so that the dialog never reads half of it.
        var unfinishedFile = Path.Combine(folder.FullName, "unfinished");
        File.WriteAllText(unfinishedFile, film);
        File.Move(unfinishedFile, Path.Combine(folder.FullName, dialog, "choice"));
    }
}
