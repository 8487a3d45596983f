using Whale.App;
using Whale.Frame;

namespace Whale.Tests;

/// <summary>
/// All scenes of the app, by game. A test with a game's name as its parameter also runs if <c>./test --filter</c> gets that name.
/// </summary>
static class ScenesOfGames
{
    static readonly ILookup<string, ListedScene> ScenesByGame = Scenes.All.ToLookup(GameTrial.NameOfGame);

    public static TheoryData<string> Games => [.. ScenesByGame.Select(game => game.Key)];

    public static IEnumerable<ListedScene> Of(string game) => ScenesByGame[game];
}
