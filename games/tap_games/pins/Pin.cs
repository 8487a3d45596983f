namespace Whale.TapGames.Pins;

/// <summary>
/// A pin, which looks like a candle. It flies up to the disc, sticks there and rotates with it. The node is at the tip of the pin.
/// </summary>
public sealed class Pin : Component
{
    /// <summary>Units per second.</summary>
    const float speed = 12;

    /// <summary>Distance from the centre of the disc to the tip of a pin that sticks in it.</summary>
    const float circleOffsetY = 1.55f;

    /// <summary>Physics reports a contact up to this many steps late.</summary>
    const int ContactDelay = 2;

    JfGameManager game = null!;

    /// <summary>Whether the pin is flying.</summary>
    bool isFly;

    /// <summary>Whether the pin ends the round if it touches another one. This is so until shortly after the flight.</summary>
    bool canCollide;

    public void StartFly(JfGameManager game)
    {
        this.game = game;
        isFly = true;
        canCollide = true;
    }

    protected override void OnUpdate()
    {
        if (!isFly) return;
        var stickingY = game.circle.Node.Position2D.Y - circleOffsetY;
        var nextY = Node.Position2D.Y + speed * Time.Delta;
        Node.Position2D = Node.Position2D with { Y = MathF.Min(stickingY, nextY) };
        if (Node.Position2D.Y >= stickingY) StickInDisc();
    }

    void StickInDisc()
    {
        isFly = false;
        Node.SetParent(game.circle.Node);
        After(ContactDelay * Time.FixedStep, ReportSuccess);
    }

    void ReportSuccess()
    {
        if (!canCollide) return; // The pin has touched another one.
        canCollide = false;
        Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Sparkle);
        game.PinInserted();
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!canCollide || contact.OtherNode.Get<Pin>() is not { } other) return;
        isFly = false;
        canCollide = false;
        ShowCollision(this);
        ShowCollision(other);
        game.GameOver(this);
    }

    static void ShowCollision(Pin pin)
    {
        pin.Shake(0.15f, 0.8f);
        pin.ShowBurst(look: BurstLook.Puff);
    }
}
