using Whale.App;
using Whale.Frame;
using KitPages = Whale.Kit.Pages;

namespace Whale.Tests;

/// <summary>
/// All scenes of the app, by game. Tests of all games get a game's name as their parameter, so that <c>./test --filter Snake</c> also runs
/// them for the game Snake.
/// </summary>
static class ScenesOfGames
{
    /// <summary>Duration of the animation with which a page opens, in seconds.</summary>
    const float PageSeconds = 0.3f;

    static readonly ILookup<string, ListedScene> ScenesByGame = Scenes.All.ToLookup(GameTrial.NameOfGame);

    public static TheoryData<string> Games => [.. ScenesByGame.Select(game => game.Key)];

    public static IEnumerable<ListedScene> Of(string game) => ScenesByGame[game];

    /// <summary>Opens each page of a game, with the back button and the clock that the app puts in front of it.</summary>
    public static IEnumerable<Play> OpenPages(string game)
    {
        foreach (var scene in Of(game))
        {
            if (!scene.IsOnMainScreen) continue;

            var world = new World(Scenes.All);
            GameShell.AddToGames(world, Scenes.All);
            world.Load(scene.Name);
            var play = new Play(world);
            yield return play;

            if (world.Find<KitPages>() is not { } pages) continue;
            foreach (var page in pages.Node.Children.ToArray())
            {
                page.Open();
                yield return play.Wait(PageSeconds);
            }
        }
    }
}
