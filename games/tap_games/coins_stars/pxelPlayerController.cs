namespace Whale.TapGames.CoinsStars;

/// <summary>A treasure chest that rides on its cloud to the left and right.</summary>
public sealed class pxelPlayerController : Component
{
    const float GladSeconds = 0.6f;

    /// <summary>From the middle to each side.</summary>
    const float pxelHorizontalLimit = 7.5f;

    /// <summary>Units a second.</summary>
    public float pxelMoveSpeed = 10;

    public Button leftButton, rightButton;

    /// <summary>What falls into it.</summary>
    public Signal<pxelFallingItem> Caught { get; } = new();

    Node Look => Node.Child("Look")!;

    protected override void OnUpdate()
    {
        var way = Steering.Sideways(this, leftButton, rightButton);
        Node.Position2D = Node.Position2D with { X = Math.Clamp(Node.Position2D.X + way * pxelMoveSpeed * Time.Delta, -pxelHorizontalLimit, pxelHorizontalLimit) };
        Look.Angle = -5 * way;
    }

    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Get<pxelFallingItem>() is { } item) Caught.Raise(item);
    }

    public void Rejoice()
    {
        Look.SetPicture(Props.GladChest);
        Look.Pop(1.12f);
        Cancel(CalmDown);
        After(GladSeconds, CalmDown);
    }

    void CalmDown() => Look.SetPicture(Props.Chest);
}
