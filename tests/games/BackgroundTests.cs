using Whale.App;
using Whale.Frame;

namespace Whale.Tests.Games;

public class BackgroundTests
{
    static readonly IEnumerable<ListedScene> Games = Scenes.All.Where(scene => scene.Category != "-");

    [Fact]
    public void A_game_pauses_while_another_window_is_in_front()
    {
        // Films keep playing while another window is in front.
        var gamesWithoutFilms = Games.Where(game => !game.Game.StartsWith("Whale.Media", StringComparison.Ordinal));
        var runningGames = gamesWithoutFilms.Where(game => RunsInBackground(Play.Open(game.Create()).World));
        Assert.Empty(runningGames.Select(game => game.Name));
    }

    static bool RunsInBackground(World world)
    {
        world.Focus(false);
        world.Step();
        var time = world.Time.Now;
        world.Step();
        return world.Time.Now > time;
    }

    [Fact]
    public void An_untouched_first_page_uses_up_no_training_time()
    {
        var gamesThatUseTime = Games.Where(game => !PausesTrainingTime.IsSeenIn(Play.Open(game.Create()).World));
        Assert.Empty(gamesThatUseTime.Select(game => game.Name));
    }
}
