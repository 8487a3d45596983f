using Whale.App;
using Whale.Frame;

namespace Whale.Tests.Games;

public class BackgroundTests
{
    static readonly IEnumerable<ListedScene> ListedGames = Scenes.All.Where(scene => scene.IsOnMainScreen);

    [Fact]
    public void A_game_pauses_while_another_window_is_in_front()
    {
        // Films keep playing while another window is in front.
        var scenesWithoutFilms = ListedGames.Where(scene => !ShowsFilms(scene));
        var runningScenes = scenesWithoutFilms.Where(RunsInBackground);
        Assert.Empty(runningScenes.Select(scene => scene.Name));
    }

    static bool ShowsFilms(ListedScene scene)
    {
        var gameNamespace = scene.Game;
        return gameNamespace.StartsWith("Whale.Media", StringComparison.Ordinal);
    }

    static bool RunsInBackground(ListedScene scene)
    {
        var world = Play.Open(scene.Create()).World;
        world.ReportFocus(false);
        var time = world.Time.Now;
        world.Step();
        return world.Time.Now > time;
    }
}
