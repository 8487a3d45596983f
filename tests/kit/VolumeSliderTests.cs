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
