namespace Whale.TapGames.FruitCatch;

/// <summary>Runs to the left and right, by the buttons or to where the finger is, and catches what falls on it.</summary>
public sealed class CfPlayerController : Component
{
    const float spriteResetDelay = 0.5f;

    /// <summary>Units a second.</summary>
    public float moveSpeed = 10;

    /// <summary>From the middle to each side, as far as the buttons.</summary>
    public float reach = 7.4f;

    public Button leftButton, rightButton;

    public Action<CfFruit> Caught { get; set; } = _ => { };

    Node Look => Node.Child("Look")!;

    protected override void OnCreate() => IsEnabled = false;

    protected override void OnUpdate()
    {
        var way = Steering.Sideways(this, leftButton, rightButton);
        Node.Position2D = Node.Position2D with { X = Math.Clamp(Node.Position2D.X + way * moveSpeed * Time.Delta, -reach, reach) };
        Look.Angle = -6 * way;
    }

    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Get<CfFruit>() is { } item) Caught(item);
    }

    /// <summary>Makes another face for a moment.</summary>
    public void UpdateSpriteState(Art face)
    {
        Look.SetPicture(face);
        Look.Pop();
        Cancel(ResetSprite);
        After(spriteResetDelay, ResetSprite);
    }

    void ResetSprite() => Look.SetPicture(Props.Hungry);
}
