namespace Whale.Kit;

/// <summary>Shows on its button whether the game is muted. A click changes that.</summary>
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

    void Show() => Node.Get<Button>()!.SetPicture(Art.Sign(mute.IsOn ? "speaker-off" : "speaker"));
}
