namespace Whale.Jumps.ColourJump;

/// <summary>Turns the sound of this game on and off, which is its only setting, and saves the choice.</summary>
public sealed class SettingsButton : Component
{
    const string SoundEnabledKey = "SoundEnabled";

    public string soundOnText = "音效：开";
    public string soundOffText = "音效：关";
    public Button soundToggleButton;

    bool IsSoundEnabled => Settings.GetInt(SoundEnabledKey, 1) == 1;

    protected override void OnStart()
    {
        soundToggleButton.OnClick(ToggleSound);
        ApplySoundSettings();
    }

    void ToggleSound()
    {
        Settings.Set(SoundEnabledKey, IsSoundEnabled ? 0 : 1);
        Settings.Save();
        ApplySoundSettings();
    }

    void ApplySoundSettings()
    {
        Sound.IsMuted = !IsSoundEnabled;
        soundToggleButton.SetPicture(Art.Icon(IsSoundEnabled ? "speaker" : "speaker-off"));
        soundToggleButton.SetText(IsSoundEnabled ? soundOnText : soundOffText);
    }
}
