namespace Whale.Tests.Flashes;

public class FlashDetectorTests
{
    const float All = 2400;

    /// <summary>About as bright as pure red.</summary>
    static readonly Color Green = new(0, 0.49f, 0);

    /// <summary>Description, size in screen points, frames between blinks, the two alternating colours, and the expected result.</summary>
    public static TheoryData<string, float, int, Color, Color, float> Blinking => new()
    {
        { "four times a second", All, 15, Color.Black, Color.White, 1 },
        { "three times", All, 20, Color.Black, Color.White, 0 },
        { "in a small place", 150, 15, Color.Black, Color.White, 12 / 64f },
        { "between two light colours", All, 15, new(0.92f, 0.92f, 0.92f), Color.White, 0 },
        { "from red to green", All, 15, new(1, 0, 0), Green, 1 },
        { "from green to an equally bright blue", All, 15, Green, new(0.2f, 0.43f, 0.8f), 0 },
    };

    [Theory]
    [MemberData(nameof(Blinking))]
    public void Only_dangerous_flashes_are_detected(string how, float size, int frames, Color first, Color other, float fraction)
    {
        var plate = default(RoundedPanel)!;
        var play = Play.Scene(root => plate = root.AddChild("Plate").Add(new RoundedPanel { Size = new(size * 10 / 1080), Radius = 0 }));
        var flicker = play.Watcher = new FlashDetector();
        for (var frame = 0; frame < 150; frame++)
        {
            plate.Color = frame % frames < frames / 2 ? first : other;
            play.Frames(1);
        }
        Assert.True(flicker.Worst == fraction, $"The flashes \"{how}\" were measured as {flicker.Worst} instead of {fraction}.");
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(5, false)]
    public void Areas_flash_together_only_if_they_change_at_the_same_time(int framesLater, bool isTogether)
    {
        var (here, there) = (new BrightnessChanges(0.1f), new BrightnessChanges(0.1f));
        for (var frame = 0; frame < 120; frame++)
        {
            here.See(frame / 8 % 2, counts: true);
            there.See((frame + framesLater) / 8 % 2, counts: true);
        }
        Assert.Equal(isTogether, here.GoesWith(there));
    }

    [Fact]
    public void Every_game_with_a_trial_is_found_by_its_namespace() => Assert.Null(GameTrial.Misnamed);
}
