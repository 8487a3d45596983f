using Whale.Engine.Storage;
using Whale.Kit.Showcase;

namespace Whale.Tests.Kit;

public class LevelsTests
{
    const string LevelList = "选择关卡";
    const string FirstLevel = "这一关很容易";
    const string AllLevelsWon = "全部过关！";

    [Fact]
    public void A_won_level_opens_the_next_one_and_stays_won()
    {
        var settings = new Settings(new MemorySettings());
        var play = Play.Open(new LevelsScene(), settings).Tap("Level 2");
        Assert.Contains(LevelList, play.Texts); // Level 2 is still locked.
        play.Tap("Level 1").Tap("过关").Wait(0.5f);
        play.Tap(Key.Escape).Wait(0.5f);

        // Older versions stored up to three stars for a won level.
        play.World.Settings.Set("Level2", 3);

        var levels = Play.Open(new LevelsScene(), settings).Get<Levels>();
        Assert.Equal(3, levels.Next);
        Assert.True(levels.IsUnlocked(3));
        Assert.False(levels.IsUnlocked(4));
    }

    [Fact]
    public void The_first_level_starts_at_once_while_no_other_one_is_open()
    {
        var play = Play.Open(new LevelsScene());
        var levels = play.Get<Levels>();
        levels.Open();
        play.Wait(0.5f);
        Assert.Contains(FirstLevel, play.Texts);

        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains(LevelList, play.Texts);

        play.Tap("Level 1").Tap("过关").Wait(0.5f);
        levels.Open();
        play.Wait(0.5f);
        Assert.Contains(LevelList, play.Texts);
    }

    [Fact]
    public void The_last_level_is_followed_by_the_first_one_and_a_message()
    {
        var play = Play.Open(new LevelsScene());
        var levels = play.Get<Levels>();

        levels.Play(29); // The scene has 30 levels.
        levels.PlayNextOrFirst();
        Assert.Equal(30, levels.Current);
        Assert.DoesNotContain(AllLevelsWon, play.Texts);

        levels.PlayNextOrFirst();
        Assert.Equal(1, levels.Current);
        Assert.Contains(AllLevelsWon, play.Texts);
    }

    [Fact]
    public void The_level_list_leaves_the_upper_corners_to_the_back_button_and_the_clock()
    {
        var play = Play.Open(new LevelsScene()).Wait(1);
        var card = play.Get(LevelList).GetInChildren<RoundedPanel>()!.Node;
        var centerY = play.World.Pointer.ScreenPositionOf(card).Y;
        var halfHeight = card.Get<Box>()!.Size.Y / 2;

        var centerOfClock = Screen.Height - Theme.TopRowDistance;
        var lowerEdgeOfClock = centerOfClock - Theme.ControlHeight / 2;
        Assert.InRange(centerY + halfHeight, Screen.Height / 2, lowerEdgeOfClock);
        Assert.InRange(centerY - halfHeight, 0, Screen.Height / 2);
    }
}
