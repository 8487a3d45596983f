using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests the line that shows one day's training in the child's records.</summary>
public class RecordItemTests
{
    const string Games = "小球绕方块、小球走四方、小球转圈圈、小球左右走";

    /// <summary>Vertical position of the line on the screen.</summary>
    static readonly float LineY = Screen.Size.Y / 2;

    readonly Play play = Play.Scene(root =>
    {
        var page = root.AddChild("Page").Add(new Canvas()).Node;
        var line = page.AddElement(TrTrainingRecordItem.Make()).At(580, 0); // at the right edge of the screen
        line.SetData("2026-06-01", Games, "12分钟");
        MainScene.BuildTooltip(page);
    });

    [Fact]
    public void A_long_list_of_games_is_shortened()
    {
        Assert.Equal(["2026-06-01", "小球绕方块、小球走四方、小球转圈圈...", "12分钟"], play.Texts);
    }

    [Fact]
    public void A_tooltip_shows_the_whole_list_and_stays_on_the_screen()
    {
        var pointerX = Screen.Size.X - 10;
        play.MoveTo(new(pointerX, LineY));
        var tooltip = play.Get(Games).Get<Box>()!;
        var upperRightCorner = tooltip.LocalToScreen(tooltip.Corner + tooltip.Size);
        const float roundingError = 1;
        Assert.True(upperRightCorner.X <= Screen.Size.X + roundingError);

        play.MoveTo(new(pointerX, LineY + 360)); // away from the line
        Assert.DoesNotContain(Games, play.Texts);
    }
}
