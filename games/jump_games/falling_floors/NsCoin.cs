namespace Whale.Jumps.FallingFloors;

/// <summary>A coin that rises with the platforms and rotates until the panda takes it.</summary>
public sealed class NsCoin : Component
{
    /// <summary>Degrees per second.</summary>
    const float rotationSpeed = 100;

    const float collectAnimDuration = 0.2f;

    /// <summary>Upward speed in units per second.</summary>
    public float moveSpeed;

    public Action Collected { get; set; } = () => { };

    protected override void OnStart() => this.OnLeaveView(Node.Destroy);

    protected override void OnUpdate()
    {
        Node.Position2D += new Vector2(0, moveSpeed * Time.Delta);
        Node.LocalRotation *= Angles.FromEuler(0, rotationSpeed * Time.Delta, 0);
    }

    protected override void OnContactStart(Contact contact)
    {
        // A panda that has lost takes no coins while it falls off the screen.
        var isPlayingPanda = contact.OtherNode.Get<NsPlayer>() is { IsEnabled: true };
        if (!isPlayingPanda) return;
        Node.Get<Collider>()!.Destroy();
        this.ShowBurst();
        this.MoveBy(new(0, 1.2f), collectAnimDuration);
        this.ScaleTo(0, collectAnimDuration).Then(Node.Destroy);
        Collected();
    }
}
