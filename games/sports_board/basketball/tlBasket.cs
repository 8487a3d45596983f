namespace Whale.SportsBoard.Basketball;

/// <summary>
/// The trigger area inside the hoop. A ball scores if it enters from above. After that the basket moves to another height.
/// </summary>
public sealed class tlBasket : Component
{
    /// <summary>The basket only moves between these two positions, so that a drag from the ball to the hoop always scores.</summary>
    static readonly Vector2 LowestPosition = new(4.4f, -2.4f);
    static readonly Vector2 HighestPosition = new(7.4f, 1.3f);

    /// <summary>A ball scores only if it falls at least this fast, in units per second.</summary>
    public float minDownwardSpeed = 0.1f;

    /// <summary>The whole basket, with the ring, the backboard and the pole.</summary>
    public Node basket;
    public Picture net;

    /// <summary>Height of the basket, from its lowest position (0) to its highest (1).</summary>
    float height = 0.5f;

    Vector2 BasketPosition => Vector2.Lerp(LowestPosition, HighestPosition, height);

    protected override void OnStart() => basket.Position2D = BasketPosition;

    protected override void OnContactStart(Contact contact)
    {
        var ball = contact.OtherNode.Get<tlBasketball>();
        if (!ball || ball.HasScored) return;

        var isFalling = ball.body.Velocity.Y <= -minDownwardSpeed;
        var isAboveRing = ball.Node.Position2D.Y >= Node.Position2D.Y;
        if (!isFalling || !isAboveRing) return;

        ball.Score(Node.Position2D);
        Sound.Play(Sounds.Net);
        net.ScaleTo(new Vector3(0.85f, 1.25f, 1), 0.15f).Delay(0.15f).PingPong();
        Node.ShowBurst(Theme.Yellow, BurstLook.Stars);
        After(tlBasketball.FallSeconds, MoveBasket);
    }

    void MoveBasket()
    {
        height = (height + Random.Range(0.25f, 0.45f)) % 1;
        basket.MoveToLocal(BasketPosition, 0.4f);
    }
}
