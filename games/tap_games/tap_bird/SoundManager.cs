namespace Whale.TapGames.TapBird;

/// <summary>Lets the child turn the sound off. The game remembers it.</summary>
public sealed class SoundManager : Component
{
    const string MutedSetting = "SoundMuted";

    public Button muteButton;

    bool isMuted;

    protected override void OnStart()
    {
        muteButton.OnClick(ToggleMute);
        SetMute(Settings.GetInt(MutedSetting) == 1);
    }

    void ToggleMute()
    {
        SetMute(!isMuted);
        Settings.Set(MutedSetting, isMuted ? 1 : 0);
        Settings.Save();
    }

    void SetMute(bool mute)
    {
        isMuted = mute;
        Sound.Volume = mute ? 0 : 1;
        muteButton.SetPicture(Art.Sign(mute ? "speaker-off" : "speaker"));
    }
}
