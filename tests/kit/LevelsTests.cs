using Whale.Engine.Storage;
using Whale.Kit.Showcase;

namespace Whale.Tests.Kit;

/// <summary>Tests the list of levels in a sample game, in which the button "过关" wins a level.</summary>
public class LevelsTests
{
    const string LevelList = "选择关卡";
    const string FirstLevel = "这一关很容易";
    const string AllLevelsWon = "全部过关！";
    const int LastLevel = 30;

    [Fact]
    public void A_locked_level_doesnt_open()
    {
        var play = Play.Open(new LevelsScene()).Tap("Level 2");
        Assert.Contains(LevelList, play.Texts);
    }

    [Fact]
    public void A_won_level_unlocks_the_next_one_even_after_a_restart()
    {
        var settings = new Settings(new MemorySettings());
        Play.Open(new LevelsScene(), settings).Tap("Level 1").Tap("过关").Wait(0.5f);

        var levels = Play.Open(new LevelsScene(), settings).Get<Levels>();
        Assert.Equal(2, levels.Next);
        Assert.True(levels.IsUnlocked(2));
        Assert.False(levels.IsUnlocked(3));
    }

    [Fact]
    public void Enter_opens_the_next_level()
    {
        var play = Play.Open(new LevelsScene()).Tap("Level 1").Tap("过关").Wait(0.5f);
        play.Tap(Key.Escape).Wait(1.1f); // back to the list, where the enter key works after a second
        play.Tap(Key.Enter);
        Assert.Contains(FirstLevel, play.Texts);
        Assert.Equal(2, play.Get<Levels>().Current);
    }

    [Fact]
    public void The_stars_that_older_versions_stored_count_as_a_win()
    {
        var settings = new Settings(new MemorySettings());
        var play = Play.Open(new LevelsScene(), settings).Tap("Level 1").Tap("过关").Wait(0.5f);
        play.World.Settings.Set("Level2", 3); // three stars for the second level

        var levels = Play.Open(new LevelsScene(), settings).Get<Levels>();
        Assert.Equal(3, levels.Next);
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
        Assert.Contains(LevelList, play.Texts); // because there are two levels to choose from now
    }

    [Fact]
    public void The_last_level_is_followed_by_the_first_one_and_a_message()
    {
        var play = Play.Open(new LevelsScene());
        var levels = play.Get<Levels>();
        levels.Play(LastLevel - 1);
        levels.PlayNextOrFirst();
        Assert.Equal(LastLevel, levels.Current);
        Assert.DoesNotContain(AllLevelsWon, play.Texts);

        levels.PlayNextOrFirst();
        Assert.Equal(1, levels.Current);
        Assert.Contains(AllLevelsWon, play.Texts);
    }

    [Fact]
    public void The_last_level_says_that_all_are_won_only_if_they_are()
    {
        var play = Play.Open(new LevelsScene());
        WinLastLevel();
        Assert.DoesNotContain(AllLevelsWon, play.Texts);

        for (var level = 1; level < LastLevel; level++) play.World.Settings.Set($"Level{level}", 1);
        WinLastLevel();
        Assert.Contains(AllLevelsWon, play.Texts);

        void WinLastLevel()
        {
            play.Get<Levels>().Play(LastLevel);
            play.Wait(0.5f).Tap("过关").Wait(0.5f);
        }
    }

    [Fact]
    public void If_no_level_can_be_read_the_child_returns_to_the_list()
    {
        var play = Play.Open(new UnreadableScene());
        var error = Assert.Throws<LoggedError>(() => play.Tap("Level 1"));
        Assert.Equal("无法加载关卡数据: no game/1.txt", error.Message); // one line, without a stack trace
        Assert.Contains(LevelList, play.Wait(0.5f).Texts);
    }

    [Fact]
    public void The_level_list_leaves_the_upper_corners_to_the_back_button_and_the_clock()
    {
        var play = Play.Open(new LevelsScene()).Wait(1);
        var card = play.Get(LevelList).GetInChildren<RoundedPanel>()!.Node;
        var centerY = play.World.Viewport.ScreenPositionOf(card).Y;
        var halfHeight = card.Get<Box>()!.Size.Y / 2;
        var upperEdge = centerY + halfHeight;
        var lowerEdge = centerY - halfHeight;
        Assert.InRange(upperEdge, Screen.Height / 2, Screen.Height - Theme.TopRowHeight);
        Assert.InRange(lowerEdge, 0, Screen.Height / 2);
    }

    /// <summary>A game whose files with levels are missing.</summary>
    sealed class UnreadableScene : GameScene
    {
        protected override Scenery Scenery => Scenery.Space;

        protected override void Build()
        {
            var game = Add<UnreadableGame>();
            Pages(Panel(LevelList, game.levels = Levels(1, game)), game.gamePanel = Layer());
        }
    }

    sealed class UnreadableGame : Game
    {
        public Levels levels;

        protected override void Begin() => levels.Load(number => LevelFile.Read($"no game/{number}.txt", text => text));
    }
}
