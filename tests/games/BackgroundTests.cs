using Whale.App;

namespace Whale.Tests.Games;

public class BackgroundTests
{
    [Fact]
    public void A_game_pauses_while_another_window_is_in_front()
    {
        // Whale.Media is left out, because films keep playing while another window is in front.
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
