namespace Whale.TapGames.ProtectCat;

/// <summary>The cat. It dozes until something falls on it.</summary>
public sealed class Cat : Component
{
    /// <summary>The game, which ends when something falls on the cat.</summary>
    public xiaomaokongzhiqi game;

    public Node head;

    /// <summary>Whether something has fallen on the cat. It doesn't really die, but only wakes up.</summary>
    bool isDead;

    protected override void OnStart()
    {
        var breathIn = this.ScaleTo(new Vector3(1.01f, 1.04f, 1), 1.3f);
        breathIn.Ease(Ease.InOut).PingPong().Repeat();
    }

    public void ResetCat()
    {
        isDead = false;
        Doze();
    }

    void Doze() => head.SetPicture(Art.Emoji("cat-face"));

    /// <summary>Shows another face for a while.</summary>
    public void ShowFace(string face, float seconds)
    {
        head.SetPicture(Art.Emoji(face));
        Cancel(Doze);
        After(seconds, Doze);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (isDead || !contact.OtherNode.Get<Fruit>()) return;
        isDead = true;
        Cancel(Doze); // The cat stays awake, even if it has just made another face.
        head.SetPicture(Art.Emoji("weary-cat"));
        head.PunchScale(1.3f);
        contact.OtherNode.ShowBurst(look: BurstLook.Puff);
        game.GameOver();
    }
}
