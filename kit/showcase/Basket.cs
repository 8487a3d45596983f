namespace Whale.Kit.Showcase;

/// <summary>Moves while one of its buttons is held down, and catches what falls into it.</summary>
public sealed class Basket : Component
{
    const float Speed = 9;
    const float Edge = 9;

    public Button? leftButton, rightButton;

    public Signal<Node> Caught { get; } = new();

    protected override void OnUpdate()
    {
        var way = (IsHeld(rightButton) ? 1 : 0) - (IsHeld(leftButton) ? 1 : 0);
        var place = Node.Position2D;
        Node.Position2D = place with { X = Math.Clamp(place.X + way * Speed * Time.Delta, -Edge, Edge) };
    }

    protected override void OnTouch(Contact contact) => Caught.Raise(contact.Node);

    static bool IsHeld(Button? button) => button && button.IsPressed;
}
