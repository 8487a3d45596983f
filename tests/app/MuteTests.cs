using Whale.App;
using Whale.Engine.Storage;

namespace Whale.Tests.App;

public class MuteTests
{
    [Fact]
    public void A_muted_game_is_silent_in_all_its_scenes()
    {
        foreach (var scenes in Scenes.All.GroupBy(scene => scene.Game))
        {
            var muteSettings = scenes.Select(scene => (scene.Create() as GameScene)?.MuteSettingKey).Distinct();
            var muteSetting = Assert.Single(muteSettings);
            if (muteSetting == null) continue;

            var settings = new Settings(new MemorySettings());
            settings.ForGame(player: 0, scenes.Key).Set(muteSetting, 1);
            var world = new World(scenes, settings);
            foreach (var scene in scenes)
            {
                world.Load(scene.Name);
                world.Step();
                Assert.Equal(scene.Name, world.SceneName);
                Assert.True(world.Sound.Volume == 0, $"{scene.Name} isn't silent.");
            }
        }
    }
}
