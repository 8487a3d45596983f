using System.Diagnostics;

namespace Whale.Tests.App;

/// <summary>
/// An app in another process with the scene "Listens" of <see cref="FaultyScenes"/>, which prints a letter for each press and release.
/// </summary>
sealed class ListeningApp : IDisposable
{
    public const char MousePressed = 'P';
    public const char MouseReleased = 'R';
    public const char SpacePressed = 'p';
    public const char SpaceReleased = 'r';

    readonly Process app;
    readonly IDisposable deadline;

    /// <param name="app">The process, which has just started.</param>
    public ListeningApp(Process app, SimulatedInput input)
    {
        this.app = app;
        deadline = WindowFixture.KillWhenLate(app);
        const char sceneHasOpened = '!';
        Assert.Equal(sceneHasOpened, (char)app.StandardOutput.Read());

        // The window gets the keyboard only some time after it has opened. So this taps z until the scene prints a first letter.
        var firstLetter = Task.Run(app.StandardOutput.Read);
        do
        {
            input.Tap('z');
        }
        while (!firstLetter.Wait(millisecondsTimeout: 100));
    }

    /// <summary>All letters that the scene has printed since the window got the keyboard.</summary>
    public string Letters { get; private set; } = "";

    public int Count(char wantedLetter) => Letters.Count(letter => letter == wantedLetter);

    /// <summary>Reads letters until a condition is true, or until the app ends.</summary>
    public void ReadUntil(Func<bool> isComplete)
    {
        while (!isComplete())
        {
            var letter = app.StandardOutput.Read();
            var hasEnded = letter < 0;
            if (hasEnded) return;
            Letters += (char)letter;
        }
    }

    public void Dispose()
    {
        deadline.Dispose();
        app.Kill();
        app.Dispose();
    }
}
