namespace Whale.Tests.Flashes;

public class FlashDetectorTests
{
    /// <summary>Width and height of a panel that covers the whole screen, in screen points.</summary>
    const float WholeScreen = 2400;

    /// <summary>Width and height of a panel that is as large as 3 x 3 cells of the flash detector, in screen points.</summary>
    const float SmallArea = 150;

    /// <summary>
    /// Fraction of a ten-degree visual field that flashes if a panel of <see cref="SmallArea"/> does. The panel is centred on the border
    /// between two columns of cells, so it touches four columns, but only three rows.
    /// </summary>
    const float SmallAreaFraction = 4 * 3 / CellsInField;
    const float CellsInField = 8 * 8;

    /// <summary>About as bright as pure red.</summary>
    static readonly Color Green = new(0, 0.49f, 0);

    /// <summary>
    /// Description, size of the flashing panel in screen points, frames between flashes, the two alternating colours, and the fraction of
    /// a visual field that flashes dangerously often.
    /// </summary>
    public static TheoryData<string, float, int, Color, Color, float> Flashes => new()
    {
        { "four times a second", WholeScreen, 15, Color.Black, Color.White, 1 },
        { "three times a second", WholeScreen, 20, Color.Black, Color.White, 0 },
        { "three times a second from white", WholeScreen, 20, Color.White, Color.Black, 0 },
        { "in a small area", SmallArea, 15, Color.Black, Color.White, SmallAreaFraction },
        { "between two light colours", WholeScreen, 15, new(0.92f, 0.92f, 0.92f), Color.White, 0 },
        { "from red to green", WholeScreen, 15, new(1, 0, 0), Green, 1 },
        { "from green to an equally bright blue", WholeScreen, 15, Green, new(0.2f, 0.43f, 0.8f), 0 },
    };

    [Theory]
    [MemberData(nameof(Flashes))]
    public void Only_dangerous_flashes_are_detected(
        string description, float size, int framesBetween, Color first, Color second, float expectedFraction)
    {
        const float pointsPerUnit = 108;
        var panel = new RoundedPanel { Size = new(size / pointsPerUnit), Radius = 0 };
        var play = Play.Scene(root => root.AddChild("Panel").Add(panel));
        var detector = new FlashDetector();
        play.Watcher = detector;
        for (var frame = 0; frame < 150; frame++)
        {
            var isFirstHalf = frame % framesBetween < framesBetween / 2;
            panel.Color = isFirstHalf ? first : second;
            play.Frames(1);
        }
        var fraction = detector.WorstFraction;
        var hasExpectedFraction = fraction == expectedFraction;
        Assert.True(hasExpectedFraction, $"The flashes \"{description}\" were measured as {fraction} instead of {expectedFraction}.");
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(5, false)] // Five of every eight frames differ.
    public void Areas_flash_together_only_if_they_change_at_the_same_time(int delayInFrames, bool isTogether)
    {
        const int framesPerChange = 8;
        var area = new BrightnessChanges(minChange: 0.1f);
        var otherArea = new BrightnessChanges(minChange: 0.1f);
        for (var frame = 0; frame < 120; frame++)
        {
            area.Record(new(BrightnessAt(frame)));
            otherArea.Record(new(BrightnessAt(frame + delayInFrames)));
        }
        Assert.Equal(isTogether, area.FlashesTogetherWith(otherArea));

        static float BrightnessAt(int frame) => frame / framesPerChange % 2;
    }
}
