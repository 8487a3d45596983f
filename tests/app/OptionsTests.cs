using Whale.App;

namespace Whale.Tests.App;

/// <summary>What the command line accepts, and what it answers to the rest.</summary>
public class OptionsTests
{
    [Fact]
    public void A_gesture_happens_at_its_time_and_place()
    {
        var options = Options.Parse("--scene", "A", "--shot", "a.png", "--drag", "100,80:300,80@0.5", "--key", "escape@2");
        var play = Play.Scene(_ => { });
        var input = play.World.Input;

        options.Gestures.Play(input, 0.4);
        play.Frames(1);
        Assert.False(input.IsPointerDown);

        options.Gestures.Play(input, 0.5);
        play.Frames(1);
        Assert.True(input.WasPointerPressed);
        Assert.Equal(new(100, 1000), input.Pointer);

        options.Gestures.Play(input, 2);
        play.Frames(1);
        Assert.True(input.WasPointerReleased);
        Assert.Equal(new(300, 1000), input.Pointer);
        Assert.True(input.WasPressed(Key.Escape));
        Assert.True(options.Seconds > 2);
    }

    [Theory]
    [InlineData("--fly", "--fly")]
    [InlineData("--scene", "--scene NAME")]
    [InlineData("--scene A --shot a.png --tap 12,5", "--tap X,Y@T")]
    [InlineData("--scene A --shot a.png --tap 1,2,3@4", "--tap X,Y@T")]
    [InlineData("--scene A --shot a.png --key Flower@1", "--key NAME@T")]
    [InlineData("--scene A --shot a.png --seconds -1", "--seconds S")]
    [InlineData("--scene A --shot a.png --seconds 1 --tap 5,5@3", "before the last gesture")]
    [InlineData("--shot a.png", "--scene")]
    [InlineData("--scene A --tap 5,5@3", "--shot")]
    public void A_bad_argument_gets_a_line_that_says_what_is_wrong(string line, string answer)
    {
        var error = Assert.Throws<UsageException>(() => Options.Parse(line.Split(' ')));
        Assert.Contains(answer, error.Message);
        Assert.DoesNotContain('\n', error.Message);
    }
}
