using Whale.Engine.Storage;
using Whale.Kit.Showcase;

namespace Whale.Tests.Kit;

public class LevelsTests
{
    [Fact]
    public void A_won_level_opens_the_next_one_and_stays_won()
    {
        var settings = new Settings(new MemorySettings());
        var play = Play.Open(new LevelsScene(), settings).Tap("Level 2");
        Assert.Contains("选择关卡", play.Texts);
        play.Tap("Level 1").Tap("过关").Wait(0.5f).Tap(Key.Escape).Wait(0.5f);
        // Older versions stored up to three stars for a level.
        play.World.Settings.Set("Level2", 3);

        var levels = Play.Open(new LevelsScene(), settings).Get<Levels>();
        Assert.Equal(3, levels.Next);
        Assert.True(levels.IsUnlocked(3) && !levels.IsUnlocked(4));
    }

    [Fact]
    public void The_first_level_starts_at_once_while_no_other_one_is_open()
    {
        var play = Play.Open(new LevelsScene());
        var levels = play.Get<Levels>();
        levels.Open();
        Assert.Contains("这一关很容易", play.Wait(0.5f).Texts);
        Assert.Contains("选择关卡", play.Tap(Key.Escape).Wait(0.5f).Texts);
        play.Tap("Level 1").Tap("过关").Wait(0.5f);
        levels.Open();
        Assert.Contains("选择关卡", play.Wait(0.5f).Texts);
    }

    [Fact]
    public void The_last_level_is_followed_by_the_first_one_and_a_message()
    {
        var play = Play.Open(new LevelsScene());
        foreach (var (level, next) in new[] { (29, 30), (30, 1) })
        {
            play.Get<Levels>().Play(level);
            play.Get<Levels>().PlayNextOrFirst();
            Assert.Equal((next, next == 1), (play.Get<Levels>().Current, play.Texts.Contains("全部过关！")));
        }
    }

    [Fact]
    public void The_level_list_leaves_the_upper_corners_to_the_back_button_and_the_clock()
    {
        var play = Play.Open(new LevelsScene()).Wait(1);
        var card = play.Get("选择关卡").GetInChildren<RoundedPanel>()!.Node;
        var half = card.Get<Box>()!.Size.Y / 2;
        var center = play.World.Pointer.ScreenPositionOf(card).Y;
        Assert.InRange(center + half, Screen.Height / 2, Screen.Height - Theme.TopRow - Theme.ControlHeight / 2);
        Assert.InRange(center - half, 0, Screen.Height / 2);
    }
}
