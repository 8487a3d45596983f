using Whale.App;
using Whale.Frame;

namespace Whale.Tests;

/// <summary>
/// All scenes of the app, by game. Tests of all games get a game's name as their parameter, so that <c>./test --filter Snake</c> also runs
/// them for the game Snake.
/// </summary>
static class ScenesOfGames
{
    static readonly ILookup<string, ListedScene> ScenesByGame = Scenes.All.ToLookup(GameTrial.NameOfGame);

    public static TheoryData<string> Games => [.. ScenesByGame.Select(game => game.Key)];

    public static IEnumerable<ListedScene> Of(string game) => ScenesByGame[game];
}
