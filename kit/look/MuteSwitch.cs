namespace Whale.Kit;

/// <summary>Mutes and unmutes the game when a button is clicked, and updates the button's icon.</summary>
sealed class MuteSwitch : Component
{
    public Mute mute;

    protected override void OnStart()
    {
        Node.Get<Button>()!.OnClick(Toggle);
        UpdateIcon();
    }

    void Toggle()
    {
        mute.IsOn = !mute.IsOn;
        UpdateIcon();
    }

    void UpdateIcon()
    {
        var icon = Art.Icon(mute.IsOn ? "speaker-off" : "speaker");
        Node.Get<Button>()!.SetPicture(icon);
    }
}
