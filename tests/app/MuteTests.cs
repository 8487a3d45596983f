using Whale.App;
using Whale.Engine.Storage;

namespace Whale.Tests.App;

public class MuteTests
{
    [Fact]
    public void A_muted_game_is_silent_in_all_its_scenes()
    {
        foreach (var game in Scenes.All.GroupBy(scene => scene.Game))
        {
            var setting = Assert.Single(game.Select(scene => (scene.Create() as GameScene)?.MuteSetting).Distinct());
            if (setting == null) continue;
            var settings = new Settings(new MemorySettings());
            settings.ForGame(0, game.Key).Set(setting, 1);
            var world = new World(game, settings);
            foreach (var scene in game)
            {
                world.Load(scene.Name);
                world.Step();
                Assert.Equal((scene.Name, 0), (world.SceneName, world.Sound.Volume));
            }
        }
    }
}
