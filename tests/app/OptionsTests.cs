using Whale.App;

namespace Whale.Tests.App;

/// <summary>Tests the command-line arguments, and the error messages for invalid ones.</summary>
public class OptionsTests
{
    [Fact]
    public void Two_scenes_with_the_same_name_are_refused()
    {
        const int usageError = 2;
        var scene = Scenes.All[0];
        var exitCode = CommandLine.Run(["--list"], [scene, scene]);
        Assert.Equal(usageError, exitCode);
    }

    [Fact]
    public void The_listed_folder_of_each_scene_exists()
    {
        var repository = Path.Combine(AppContext.BaseDirectory, "../../../..");
        var folders = Scenes.All.Select(scene => Path.Combine(repository, CommandLine.FolderOf(scene)));
        Assert.All(folders, folder => Assert.True(Directory.Exists(folder)));
    }

    [Fact]
    public void A_gesture_happens_at_its_time_and_position()
    {
        const string dragFromPixelToButton = "100,80:开始@0.5-2"; // from 0.5 s to 2 s
        var options = Options.Parse(
            "--scene", "A", "--shot", "a.png", "--seconds", "1,3",
            "--drag", dragFromPixelToButton, "--key", "escape@2");
        var play = Play.Scene(_ => Button("开始").At(300, 0));
        var input = play.World.Input;
        // On the command line, y is measured from the top of the screen. In the game, it is measured from the bottom.
        var dragStart = new Vector2(100, Screen.Size.Y - 80);
        var buttonPosition = Screen.Size / 2 + new Vector2(300, 0);

        PlayAt(0.4);
        Assert.False(input.IsPointerHeld);

        PlayAt(0.5);
        Assert.True(input.WasPointerPressed);
        Assert.Equal(dragStart, input.PointerPosition);

        PlayAt(1.25); // halfway
        Assert.True(input.IsPointerHeld);
        Assert.Equal((dragStart + buttonPosition) / 2, input.PointerPosition);

        PlayAt(2);
        Assert.True(input.WasPointerReleased);
        Assert.Equal(buttonPosition, input.PointerPosition);
        Assert.True(input.WasPressed(Key.Escape));
        Assert.Equal([1, 3], options.Moments); // the values of --seconds

        void PlayAt(double second)
        {
            options.Gestures.Play(play.World, second);
            play.Frames(1);
        }
    }

    [Theory]
    [InlineData("--fly", "--fly")] // an unknown option
    [InlineData("--scene", "--scene NAME")] // The name is missing.
    [InlineData("--scene A --shot a.png --tap 12,5", "--tap WHAT@T")] // The time is missing.
    [InlineData("--scene A --shot a.png --tap 1,2@4-3", "--tap WHAT@T")] // ends before it begins
    [InlineData("--scene A --shot a.png --size 0x90", "--size WIDTHxHEIGHT")] // no width
    [InlineData("--scene A --shot a.png --key Flower@1", "--key NAME@T")] // an unknown key
    [InlineData("--scene A --shot a.png --seconds -1", "--seconds S")] // a negative time
    [InlineData("--scene A --shot a.png --seconds 1 --tap 5,5@3", "before the last gesture")] // The tap comes after the screenshot.
    [InlineData("--shot a.png", "--scene")] // a screenshot without a scene
    [InlineData("--scene A --tap 5,5@3", "--shot")] // a tap without a screenshot
    [InlineData("--scene A --only Car", "--shot")] // an object without a screenshot
    public void An_invalid_argument_gives_a_one_line_explanation(string arguments, string expectedExplanation)
    {
        var error = Assert.Throws<UsageException>(() => Options.Parse(arguments.Split(' ')));
        Assert.Contains(expectedExplanation, error.Message);
        Assert.DoesNotContain('\n', error.Message);
    }
}
