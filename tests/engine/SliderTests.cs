using static Whale.Tests.Engine.SingleControl;

namespace Whale.Tests.Engine;

/// <summary>Tests a slider that is 100 points wide.</summary>
public class SliderTests
{
    readonly List<string> reports = [];

    [Fact]
    public void A_slider_follows_the_pointer_and_reports_when_it_is_grabbed_and_dropped()
    {
        var (play, slider) = Open<Slider>();
        slider.Max = 10;
        slider.Changed.Add(value => reports.Add($"{value}"));
        slider.Grabbed.Add(() => reports.Add("grabbed"));
        slider.Dropped.Add(() => reports.Add("dropped"));
        slider.Value = 3;
        play.Tap(Center);
        Assert.Equal(["3", "grabbed", "5", "dropped"], reports);

        reports.Clear();
        play.Down(Center);
        play.MoveTo(Center + new Vector2(31, 0)); // 31 of 100 points are 3.1 of 10
        play.MoveTo(Center + new Vector2(500, 0)); // far beyond the end
        play.Up();
        Assert.Equal(["grabbed", "8.1", "10", "dropped"], reports);
    }

    [Fact]
    public void A_second_finger_can_drag_a_slider()
    {
        var (play, slider) = Open<Slider>();
        play.Touch(1, BottomLeft);
        play.Touch(2, Center);
        play.Touch(2, Center + new Vector2(31, 0));
        play.Lift(2);
        Assert.Equal(0.5f + 0.31f, slider.Value, 0.001f);
    }
}
