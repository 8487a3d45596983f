namespace Whale.Tests.Engine;

/// <summary>Tests how loud and how high the mixed sounds are.</summary>
public class SoundMixTests
{
    readonly Play play = Play.Scene(scene => scene.AddChild("source").Add<SoundSource>());

    SoundSource Source => play.Get<SoundSource>();
    Sound Sound => play.World.Sound;

    [Fact]
    public void The_volumes_of_a_source_and_its_group_are_multiplied()
    {
        Source.Clip = TestClips.TwoSeconds;
        Source.Volume = 0.5f;
        Source.Play();
        Assert.Equal(TestClips.Level * 0.5f, CurrentLevel(), 1e-4f);

        Sound.Effects.FadeTo(0.5f, seconds: 1);
        play.Listen(0.5f);
        // CurrentLevel() plays for another 0.1 seconds. After 0.6 of 1 second, the volume of the group has fallen from 1 to 0.7.
        Assert.Equal(TestClips.Level * 0.5f * 0.7f, CurrentLevel(), 1e-4f);
    }

    [Fact]
    public void The_volume_applies_again_after_the_app_or_a_group_was_muted()
    {
        Source.Clip = TestClips.TwoSeconds;
        Source.Play();
        Sound.IsMuted = true;
        Sound.Volume = 0.5f;
        Assert.Equal(0, CurrentLevel());

        Sound.IsMuted = false;
        Assert.Equal(TestClips.Level * 0.5f, CurrentLevel(), 1e-4f);

        Sound.Effects.IsMuted = true;
        Sound.Effects.FadeTo(0.5f);
        Assert.Equal(0, CurrentLevel());

        Sound.Effects.IsMuted = false;
        Assert.Equal(TestClips.Level * 0.5f * 0.5f, CurrentLevel(), 1e-4f);
    }

    [Fact]
    public void Sounds_change_without_clicks_and_never_get_too_loud()
    {
        const float limiterLevel = 0.9f;
        const float maxInaudibleStep = 0.02f;
        Action[] changes =
        [
            Source.Play,
            Source.Pause,
            Source.Resume,
            () => Source.Volume = 0.1f,
            () => Source.Volume = 1,
            () => Sound.IsPaused = true,
            () => Sound.IsPaused = false,
            () => Sound.Play(TestClips.HalfSecond),
            () => Sound.PlayMusic(TestClips.TwoSeconds),
            () => Sound.Play(TestClips.Constant(level: 1, seconds: 0.1f)), // would exceed the limit together with the others
            Source.Stop,
            Sound.StopMusic,
        ];
        Source.Clip = TestClips.TwoSeconds;
        Source.Loops = true;
        var output = new List<float>();
        foreach (var change in changes)
        {
            change();
            output.AddRange(play.Listen(0.2f));
        }

        Assert.Equal(limiterLevel, output.Max(), 1e-4f);
        Assert.InRange(DifferencesOfNeighbours(output).Max(), 0, maxInaudibleStep);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.05f)]
    public void Repeating_a_sound_doesnt_make_it_louder(float pause)
    {
        for (var i = 0; i < 10; i++)
        {
            Sound.Play(TestClips.TwoSeconds, volume: 0.5f);
            play.Listen(pause);
        }
        Assert.Equal(TestClips.Level * 0.5f, CurrentLevel(), 1e-4f);
    }

    [Fact]
    public void Each_repetition_of_a_sound_has_a_slightly_different_pitch()
    {
        const float variation = 0.02f;
        const float tolerance = 5e-4f;
        var clip = TestClips.Rising(seconds: 1, variation);
        var pitches = new List<float>();
        for (var i = 0; i < 8; i++)
        {
            Sound.Play(clip);
            // At the usual pitch, half of the clip has played now. At a higher pitch, the clip plays faster and gets farther.
            var reachedLevel = play.Listen(0.5f)[^1];
            var usualLevel = TestClips.Level / 2;
            pitches.Add(reachedLevel / usualLevel);
            play.Listen(0.6f); // The clip ends.
        }

        Assert.All(pitches, pitch => Assert.InRange(pitch, 1 - variation - tolerance, 1 + variation + tolerance));
        // The pitches aren't random: each is chosen far from the one before.
        Assert.All(DifferencesOfNeighbours(pitches), difference => Assert.True(difference > 0.01f));
    }

    static IEnumerable<float> DifferencesOfNeighbours(List<float> numbers) =>
        numbers.Zip(numbers.Skip(1), (number, next) => MathF.Abs(next - number));

    /// <summary>Plays for a moment, so that the volume has stopped changing, and returns the level.</summary>
    float CurrentLevel() => play.Listen(0.1f)[^1];
}
