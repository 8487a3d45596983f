namespace Whale.Runners.SpeedTunnel;

/// <summary>Settings on the start page: the volume, and how detailed the game looks.</summary>
public sealed class vx_UIManager : Component
{
    const string Quality = "QM-DC-Quality", Volume = "QM-DC-Volume", SoundOn = "QM-CD-Sound";

    /// <summary>Determines how shiny the whale is. A higher value would cause flashes when a child steers hastily back and forth.</summary>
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

    void Save()
    {
        Settings.Set(SoundOn, audioToggle.IsOn ? 1 : 0);
        Settings.Set(Quality, qualityToggle.IsOn ? 0 : 1); // 1 is the lower quality
        Settings.Set(Volume, volumeSlider.Value);
        Apply();
    }

    void Apply()
    {
        Sound.Volume = audioToggle.IsOn ? volumeSlider.Value : 0;
        (sky.FogStart, sky.FogEnd) = qualityToggle.IsOn ? (25, 75) : (0, float.PositiveInfinity);
        Props.Polished.Shine = qualityToggle.IsOn ? Shine : 0;
    }
}
