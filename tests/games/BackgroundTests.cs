using Whale.App;

namespace Whale.Tests.Games;

public class BackgroundTests
{
    /// <summary>
    /// Tests all games except those in <c>Whale.Media</c>, because films keep playing in the background as in any media player.
    /// </summary>
    [Fact]
    public void A_game_pauses_while_another_window_is_in_front()
    {
        var games = Scenes.All.Where(scene => scene.Category != "-" && !scene.Game.StartsWith("Whale.Media", StringComparison.Ordinal));
        Assert.Empty(games.Where(game => GoesOn(Play.Open(game.Create()).World)).Select(game => game.Name));
    }

    [Fact]
    public void An_untouched_first_page_uses_up_no_training_time()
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
