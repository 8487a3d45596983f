namespace Whale.Runners.SpeedTunnel;

/// <summary>Settings on the start page: the volume, and how detailed the game looks.</summary>
public sealed class vx_UIManager : Component
{
    // Keys of the stored settings. The key of the sound really begins with CD instead of DC.

    /// <summary>Key of the quality: 0 is the higher one, and 1 the lower one.</summary>
    const string Quality = "QM-DC-Quality";

    const string Volume = "QM-DC-Volume";
    const string SoundOn = "QM-CD-Sound";

    /// <summary>
    /// How shiny the whale is in the higher quality. A higher value would cause flashes when a child steers hastily back and forth.
    /// </summary>
    const float Shine = 0.15f;

    public Toggle audioToggle, qualityToggle;
    public Slider volumeSlider;

    /// <summary>Invisible sky that provides the settings of the fog.</summary>
    public Sky sky;

    protected override void OnStart()
    {
        audioToggle.IsOn = Settings.GetInt(SoundOn, 1) == 1;
        qualityToggle.IsOn = Settings.GetInt(Quality) != 1;
        volumeSlider.Value = Math.Clamp(Settings.GetFloat(Volume, 1), 0, 1);
        Apply();
        audioToggle.Changed.Add(_ => Save());
        qualityToggle.Changed.Add(_ => Save());
        volumeSlider.Changed.Add(_ => Save());
    }

    /// <summary>Stores and applies the settings. The app writes them to the disk when the scene ends.</summary>
    void Save()
    {
        Settings.Set(SoundOn, audioToggle.IsOn ? 1 : 0);
        Settings.Set(Quality, qualityToggle.IsOn ? 0 : 1);
        Settings.Set(Volume, volumeSlider.Value);
        Apply();
    }

    void Apply()
    {
        Sound.Volume = audioToggle.IsOn ? volumeSlider.Value : 0;
        var isDetailed = qualityToggle.IsOn;
        sky.FogStart = isDetailed ? 25 : 0;
        sky.FogEnd = isDetailed ? 75 : float.PositiveInfinity; // no fog
        Props.Polished.Shine = isDetailed ? Shine : 0;
    }
}
