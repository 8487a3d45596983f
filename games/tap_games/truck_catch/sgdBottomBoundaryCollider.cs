namespace Whale.TapGames.TruckCatch;

/// <summary>The line below the road. A ball that reaches it is lost.</summary>
public sealed class sgdBottomBoundaryCollider : Component
{
    public Signal<Ball> Lost { get; } = new();

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<Ball>() is { } ball) Lost.Raise(ball);
    }
}
