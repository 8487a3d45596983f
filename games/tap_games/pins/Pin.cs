namespace Whale.TapGames.Pins;

/// <summary>
/// A pin, which looks like a candle. It flies up to the disc, sticks there and rotates with it. The node is at the tip of the pin.
/// </summary>
public sealed class Pin : Component
{
    /// <summary>Physics reports a contact up to this many steps late.</summary>
    const int ContactDelay = 2;

    /// <summary>Units per second.</summary>
    public float speed = 12;

    /// <summary>Distance from the centre of the disc to the tip of a pin that sticks in it.</summary>
    public float circleOffsetY = 1.55f;

    JfGameManager game = null!;

    PinState state = PinState.Waiting;

    public void StartFly(JfGameManager game)
    {
        this.game = game;
        state = PinState.Flying;
    }

    protected override void OnUpdate()
    {
        if (state != PinState.Flying) return;
        var stickingY = game.circle.Node.Position2D.Y - circleOffsetY;
        var nextY = Node.Position2D.Y + speed * Time.Delta;
        Node.Position2D = Node.Position2D with { Y = MathF.Min(stickingY, nextY) };
        if (nextY >= stickingY) StickInDisc();
    }

    void StickInDisc()
    {
        state = PinState.Settling;
        Node.SetParent(game.circle.Node);
        After(ContactDelay * Time.FixedStep, ReportSuccess);
    }

    void ReportSuccess()
    {
        if (state == PinState.Done) return; // The pin has touched another one.
        state = PinState.Done;
        Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Sparkle);
        game.PinInserted();
    }

    protected override void OnContactStart(Contact contact)
    {
        var canCollide = state is PinState.Flying or PinState.Settling;
        if (!canCollide || contact.OtherNode.Get<Pin>() is not { } other) return;
        state = PinState.Done;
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
