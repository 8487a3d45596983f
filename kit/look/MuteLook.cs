namespace Whale.Kit;

/// <summary>Mutes and unmutes the game when a button is clicked, and updates the button's icon.</summary>
sealed class MuteLook : Component
{
    public Mute mute;

    protected override void OnStart()
    {
        Node.Get<Button>()!.OnClick(Toggle);
        Show();
    }

    void Toggle()
    {
        mute.IsOn = !mute.IsOn;
        Show();
    }

    void Show() => Node.Get<Button>()!.SetPicture(Art.Icon(mute.IsOn ? "speaker-off" : "speaker"));
}
