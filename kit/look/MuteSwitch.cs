namespace Whale.Kit;

/// <summary>Mutes and unmutes the game when a button is clicked. The button's icon shows whether the game is muted.</summary>
sealed class MuteSwitch : Component
{
    public Mute mute;

    protected override void OnStart()
    {
        Node.Get<Button>()!.OnClick(() => mute.IsOn = !mute.IsOn);
        mute.Changed.Add(UpdateIcon);
        UpdateIcon();
    }

    void UpdateIcon()
    {
        var icon = Art.Icon(mute.IsOn ? "speaker-off" : "speaker");
        Node.Get<Button>()!.SetPicture(icon);
    }
}
