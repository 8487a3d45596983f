namespace Whale.Kit.Showcase;

/// <summary>A basket that catches falling objects. It moves while one of its buttons is held.</summary>
public sealed class Basket : Component
{
    public const float Speed = 9;

    public Button leftButton, rightButton;

    public Signal<Node> Caught { get; } = new();

    protected override void OnUpdate()
    {
        var direction = Steering.ByButtons(leftButton, rightButton);
        Node.Position2D += new Vector2(direction * Speed * Time.Delta, 0);
        this.KeepInView();
    }

    protected override void OnContactStart(Contact contact) => Caught.Raise(contact.OtherNode);
}
