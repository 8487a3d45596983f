namespace Whale.Kit;

/// <summary>Lets its button turn all sound of a game off and on. The game remembers it.</summary>
sealed class Mute(string setting) : Component
{
    bool IsMuted => Settings.GetInt(setting) == 1;

    protected override void OnStart()
    {
        Node.Get<Button>()!.OnClick(Toggle);
        Follow();
    }

    void Toggle()
    {
        Settings.Set(setting, IsMuted ? 0 : 1);
        Settings.Save();
        Follow();
    }

    void Follow()
    {
        Sound.Volume = IsMuted ? 0 : 1;
        Node.Get<Button>()!.SetPicture(Art.Sign(IsMuted ? "speaker-off" : "speaker"));
    }
}
