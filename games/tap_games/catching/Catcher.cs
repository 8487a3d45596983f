namespace Whale.TapGames.Catching;

/// <summary>A character that catches falling objects. The player moves it left and right, with buttons or with a finger.</summary>
public sealed class Catcher : Component
{
    /// <summary>Largest horizontal distance between the catcher and the middle of the screen. The buttons are further out.</summary>
    public const float MaxX = 4.6f;

    /// <summary>
    /// Width of each falling object's collider. It is small, so that a child who just runs back and forth doesn't catch too much.
    /// </summary>
    public const float ItemSize = 0.12f;

    /// <summary>Units per second.</summary>
    public float moveSpeed = 10;

    /// <summary>Seconds for which the catcher makes another face after a catch.</summary>
    public float spriteResetDelay = 0.5f;

    /// <summary>Picture of the catcher while it isn't catching anything.</summary>
    public required Art calmLook;

    public Button leftButton, rightButton;

    /// <summary>Raised with each object that touches the catcher.</summary>
    public Signal<Node> Caught { get; } = new();

    SidewaysSteering steering = null!;

    Node Look => Node.FindChild("Look")!;

    /// <summary>Adds a catcher to a scene.</summary>
    public static Catcher Make(Node scene, Art look, float width)
    {
        var node = scene.AddChild("Player").At(0, -3.15f);
        node.AddChild("Look").AddPicture(look, width).Order = 1;
        // Objects are caught when they touch this thin line.
        node.Add(new BoxCollider2D { Size = new(2.4f, 0.02f), Offset = new(0, 0.3f), IsTrigger = true });
        node.Add(new Body2D { Type = BodyType.Kinematic });
        return node.Add(new Catcher { calmLook = look });
    }

    protected override void OnCreate() => steering = new(this);

    protected override void OnDisable() => steering.Stop(); // Between two rounds, the catcher is disabled.

    protected override void OnUpdate()
    {
        var direction = steering.UpdateDirection(leftButton, rightButton);
        var oldX = Node.Position2D.X;
        var newX = Math.Clamp(oldX + direction * moveSpeed * Time.Delta, -MaxX, MaxX);
        Node.Position2D = Node.Position2D with { X = newX };
        var isMoving = newX != oldX;
        Look.LocalAngle = isMoving ? -6 * direction : 0; // The catcher leans in its direction.
    }

    protected override void OnContactStart(Contact contact) => Caught.Raise(contact.OtherNode);

    /// <summary>Shows another face for a moment.</summary>
    public void Show(Art face)
    {
        Look.SetPicture(face);
        Look.PunchScale(1.12f);
        Cancel(CalmDown);
        After(spriteResetDelay, CalmDown);
    }

    void CalmDown() => Look.SetPicture(calmLook);
}
