using Whale.App;

namespace Whale.Tests.Games;

public class AwayTests
{
    /// <summary>Films go on, as they do in any player.</summary>
    [Fact]
    public void No_game_goes_on_and_no_minute_is_counted_while_another_window_is_in_front()
    {
        var games = Scenes.All.Where(scene => scene.Category != "-" && !scene.Game.StartsWith("Whale.Media", StringComparison.Ordinal));
        Assert.Empty(games.Where(game => GoesOn(Play.Open(game.Create()).World)).Select(game => game.Name));
    }

    [Fact]
    public void The_time_of_no_game_goes_on_when_its_first_page_is_left_alone()
    {
        var games = Scenes.All.Where(scene => scene.Category != "-");
        Assert.Empty(games.Where(game => !PausesTrainingTime.IsSeenIn(Play.Open(game.Create()).World)).Select(game => game.Name));
    }

    static bool GoesOn(World world)
    {
        world.Focus(false);
        world.Step();
        var time = world.Time.Now;
        world.Step();
        return world.Time.Now > time;
    }
}
