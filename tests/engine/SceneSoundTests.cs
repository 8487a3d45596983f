namespace Whale.Tests.Engine;

/// <summary>Tests what becomes of sounds and volumes when the scene changes.</summary>
public class SceneSoundTests
{
    readonly Play play = Play.Scene(scene => scene.AddChild("source").Add<SoundSource>());

    Sound Sound => play.World.Sound;

    [Fact]
    public void Only_the_source_on_a_kept_node_plays_on_in_the_next_scene()
    {
        var keptSource = play.Get<SoundSource>();
        keptSource.Node.KeepInGame();
        var otherSource = play.World.SceneRoot.AddChild("other").Add<SoundSource>();
        foreach (var source in new[] { keptSource, otherSource })
        {
            source.Clip = TestClips.TwoSeconds;
            source.Play();
        }
        Sound.Play(TestClips.TwoSeconds);

        play.World.Reload();
        Assert.Equal(TestClips.Level, play.Listen(1)[^1], 1e-4f); // the level of a single clip
        Assert.True(keptSource.IsPlaying);

        // The main screen doesn't belong to the game, so even the kept node is destroyed.
        play.World.Load("MainScene");
        Assert.Equal(0, play.Listen(1)[^1]);
    }

    [Fact]
    public void A_new_scene_starts_with_all_volumes_at_their_maximum()
    {
        Sound.Volume = 0.2f;
        Sound.Effects.FadeTo(0.1f);
        Sound.IsMuted = true;
        Sound.Music.IsMuted = true;
        Sound.Effects.IsMuted = true;
        Sound.IsPaused = true;
        play.World.Reload();
        play.Frames(1);
        Assert.Equal(1, Sound.Volume);
        Assert.Equal(1, Sound.Music.Volume);
        Assert.Equal(1, Sound.Effects.Volume);
        Assert.False(Sound.IsPaused);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void Leaving_a_muted_scene_makes_no_sound(float volume, bool isPaused)
    {
        Sound.PlayMusic(TestClips.TwoSeconds);
        Sound.Volume = volume;
        Sound.IsPaused = isPaused;
        play.Listen(0.1f);
        play.World.Reload();
        Assert.Equal(0, play.Listen(1).Max());
    }

    [Fact]
    public void A_scene_that_mutes_itself_at_its_start_is_never_heard()
    {
        var world = new World([new("Silent", "Game", () => new SilentScene())]);
        world.Load("Silent");
        var output = new float[SoundClip.Rate / 10];
        for (var frame = 0; frame < 3; frame++)
        {
            world.Step();
            world.Sound.Mix(output);
            Assert.Equal(0, output.Max());
        }
    }

    sealed class SilentScene : Scene
    {
        protected override void Build()
        {
            World.Sound.PlayMusic(TestClips.TwoSeconds);
            Add<Muter>();
        }
    }

    sealed class Muter : Component
    {
        protected override void OnStart() => Sound.Volume = 0;
    }

    [Fact]
    public void Music_continues_if_the_next_scene_plays_the_same_tune()
    {
        var tune = TestClips.Rising(seconds: 10);
        Sound.PlayMusic(tune);
        play.Listen(1);
        play.World.Reload();
        play.Listen(0.1f);
        Sound.PlayMusic(tune);
        var level = play.Listen(1)[^1];
        // The tune has played for 2.1 of its 10 seconds without a break.
        Assert.Equal(0.21f * TestClips.Level, level, 0.001f);
    }
}
