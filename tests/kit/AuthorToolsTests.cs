using Whale.Kit.Showcase;

namespace Whale.Tests.Kit;

/// <summary>Tests the keys with which authors try out all scenes. Those of single games are tested with the game.</summary>
public class AuthorToolsTests
{
    readonly Play play = Play.Open(new LevelsScene());

    Levels Levels => play.Get<Levels>();

    [Fact]
    public void A_child_has_no_author_keys()
    {
        play.Tap(Key.Digit7);
        Assert.Equal(1, Levels.Current);

        // Even if an author has started the app, a child may open the next game.
        AuthorTools.AddTo(play.World);
        Assert.True(Levels.IsUnlocked(7));
        play.World.LeaveGame();
        play.Wait(0.1f);
        play.World.Load("Test");
        play.Wait(0.1f).Tap(Key.Digit7);
        Assert.Equal(1, Levels.Current);
        Assert.False(Levels.IsUnlocked(7));
    }

    [Fact]
    public void A_digit_in_a_text_field_starts_no_level()
    {
        AuthorTools.AddTo(play.World);
        var field = TextInput("");
        play.Wait(0.1f).Tap(field).Tap(Key.Digit7);
        Assert.Equal(1, Levels.Current);
    }

    [Fact]
    public void A_digit_starts_a_locked_level_and_the_bracket_key_erases_only_the_levels()
    {
        AuthorTools.AddTo(play.World);
        play.World.Settings.Set("HighScore", 5);
        play.Tap(Key.Digit7).Tap("过关").Wait(0.5f);
        Assert.Equal(7, Levels.Current);
        Assert.True(Levels.IsWon(7));

        play.Tap(Key.RightBracket);
        Assert.False(Levels.IsWon(7));
        Assert.Equal(5, play.World.Settings.GetInt("HighScore"));
    }

    [Theory]
    [InlineData("SlashDots", "Level 3 / 1200")]
    [InlineData("FiveInARow", "挑战：3")]
    [InlineData("ChineseChess", "3级")]
    public void A_digit_also_starts_a_level_in_games_without_a_list_of_levels(string game, string level)
    {
        var round = GameTrial.Open(game).Play;
        AuthorTools.AddTo(round.World);
        round.Wait(0.1f).Tap(Key.Digit3).Wait(0.5f);
        Assert.Contains(level, round.Texts);
        Assert.True(round.Get<Game>().IsPlaying);
    }

    [Fact]
    public void The_log_shows_the_last_15_entries_without_stack_traces()
    {
        AuthorTools.AddTo(play.World);
        for (var i = 1; i <= 15; i++) play.World.Log.Info($"Step {i}");
        play.World.Log.Warning("📊 List<int> is empty\r\n   at Game.Play()"); // The font lacks the emoji.
        play.Tap(Key.E);
        var lines = play.Texts.Single(text => text.Contains("Step")).Split('\n');
        Assert.Equal(15, lines.Length);
        Assert.Equal("[日志] Step 2", lines[0]);
        Assert.Equal("[警告]  List<int> is empty", lines[^1]);
    }
}
