namespace Whale.TapGames.BrickBreaker;

/// <summary>Lies below the paddle: a ball that gets here is lost.</summary>
public sealed class dzkGameOverDetector_script : Component
{
    public Signal Lost { get; } = new();

    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Tag != "Pin") return;
        contact.Node.Destroy();
        Sound.Play(Sounds.Lose);
        ShakeScreen();
        Lost.Raise();
    }
}
