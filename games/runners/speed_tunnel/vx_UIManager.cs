namespace Whale.Runners.SpeedTunnel;

/// <summary>Lets the player choose on the start page how detailed the game looks.</summary>
public sealed class vx_UIManager : Component
{
    /// <summary>Key of the stored quality: 0 is the higher one, and 1 the lower one, which is the default.</summary>
    const string Quality = "QM-DC-Quality";

    /// <summary>
    /// How shiny the whale is in the higher quality. A higher value would cause flashes when a child steers hastily back and forth.
    /// </summary>
    const float Shine = 0.15f;

    public Toggle qualityToggle;

    /// <summary>Invisible sky that provides the settings of the fog.</summary>
    public Sky sky;

    protected override void OnStart()
    {
        qualityToggle.IsOn = Settings.GetInt(Quality, fallback: 1) != 1;
        Apply();
        qualityToggle.Changed.Add(_ => Save());
    }

    /// <summary>Stores and applies the quality. The app writes it to the disk when the scene ends.</summary>
    void Save()
    {
        Settings.Set(Quality, qualityToggle.IsOn ? 0 : 1);
        Apply();
    }

    void Apply()
    {
        var isDetailed = qualityToggle.IsOn;
        sky.FogStart = isDetailed ? 25 : 0;
        sky.FogEnd = isDetailed ? 75 : float.PositiveInfinity; // no fog
        Props.Polished.Shine = isDetailed ? Shine : 0;
    }
}
