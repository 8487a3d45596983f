using Whale.App;
using Whale.Engine.Storage;

namespace Whale.Tests.App;

public class MuteTests
{
    [Fact]
    public void A_muted_game_is_silent_in_all_its_scenes()
    {
        foreach (var scenesOfGame in Scenes.All.GroupBy(scene => scene.Game))
        {
            var muteSettings = scenesOfGame.Select(scene => (scene.Create() as GameScene)?.MuteSettingKey);
            var muteSetting = Assert.Single(muteSettings.Distinct()); // All scenes of a game need the same one.
            if (muteSetting == null) continue; // The game has no mute button.

            var game = scenesOfGame.Key;
            var settings = new Settings(new MemorySettings());
            settings.ForGame(player: 0, game).Set(muteSetting, 1);
            var world = new World(scenesOfGame, settings);
            foreach (var scene in scenesOfGame)
            {
                world.Load(scene.Name);
                world.Step();
                Assert.Equal(scene.Name, world.SceneName); // The scene has opened.
                Assert.True(world.Sound.Volume == 0, $"{scene.Name} isn't silent.");
            }
        }
    }
}
