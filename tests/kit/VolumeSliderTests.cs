using Whale.Tests.Engine;

namespace Whale.Tests.Kit;

/// <summary>Checks that a slider for the volume and a switch for the same sounds never contradict each other.</summary>
public class VolumeSliderTests
{
    [Fact]
    public void A_player_who_moves_a_slider_hears_its_sounds_again()
    {
        var play = Play.Open(new SoundSettings());
        var sound = play.World.Sound;
        play.Tap("Mute").Tap("音乐").Tap("音效"); // switches off everything, the music and the effects
        Assert.Equal(0, sound.Volume);

        play.Tap(play.Get("Music volume")); // in its middle
        Assert.Equal(1, sound.Volume);
        Assert.Equal(0.5f, sound.Music.Volume, tolerance: 0.01f);
        Assert.Equal(0, sound.Effects.Volume);

        // The switches show this, and the choice is saved.
        Assert.Equal(Art.Icon("speaker"), play.Get("Mute").GetInChildren<Picture>()!.Art);
        Assert.True(play.Get("音乐").Get<Toggle>()!.IsOn);
        Assert.False(play.Get("音效").Get<Toggle>()!.IsOn);
        Assert.Equal(0, play.World.Settings.GetInt("Muted"));
        Assert.Equal(1, play.World.Settings.GetInt("Music"));
    }

    [Theory]
    [InlineData(false, 0.5f)]
    [InlineData(true, 0.8f)]
    public void Clicks_of_buttons_are_as_loud_as_other_effects_unless_they_have_a_slider_of_their_own(bool hasOwnSlider, float volume)
    {
        var play = Play.Scene(_ =>
        {
            EffectsSlider("EffectsVolume", defaultVolume: 0.5f);
            if (hasOwnSlider) InterfaceSlider("InterfaceVolume", defaultVolume: 0.8f);
        });
        play.World.Sound.PlayInterface(TestClips.HalfSecond);
        var samples = play.Listen(seconds: 0.1f);
        Assert.Equal(volume * TestClips.Level, samples.Max(), tolerance: 0.001f);
    }

    /// <summary>A scene with all kinds of switches.</summary>
    sealed class SoundSettings : GameScene
    {
        protected internal override string MuteSettingKey => "Muted";

        protected override void Build() => Pages(Panel("",
            MuteButton().Named("Mute"),
            Row(MusicToggle("Music"), MusicSlider("MusicVolume")),
            Row(EffectsToggle("Effects"), EffectsSlider("EffectsVolume"))));
    }
}
