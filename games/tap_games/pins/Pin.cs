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

    JfGameManager game = null!;

    /// <summary>Whether the pin is flying.</summary>
    bool isFly;

    public void StartFly(JfGameManager game)
    {
        this.game = game;
        isFly = true;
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
        Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Sparkle);
        game.PinInserted();
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!isFly || contact.OtherNode.Get<Pin>() is not { } other) return;
        isFly = false;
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
