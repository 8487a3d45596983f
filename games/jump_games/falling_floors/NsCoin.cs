namespace Whale.Jumps.FallingFloors;

/// <summary>A coin that rises with the platforms. It rotates and pulses until the panda takes it.</summary>
public sealed class NsCoin : Component
{
    /// <summary>The coin counts as this many.</summary>
    public int value = 1;

    /// <summary>Degrees per second.</summary>
    public float rotationSpeed = 100;

    /// <summary>Speed of the pulse, in radians per second. One pulse takes 2π radians.</summary>
    public float pulseFrequency = 1;

    /// <summary>While the coin pulses, its size changes by up to this fraction.</summary>
    public float pulseAmount = 0.08f;

    /// <summary>Seconds in which a collected coin rises and vanishes.</summary>
    public float collectAnimDuration = 0.2f;

    /// <summary>Upward speed in units per second. The game sets it to the speed of the platforms.</summary>
    public float moveSpeed;

    public Action Collected { get; set; } = () => { };

    protected override void OnStart() => this.OnLeaveView(Node.Destroy);

    protected override void OnUpdate()
    {
        Node.Position2D += new Vector2(0, moveSpeed * Time.Delta);
        Node.LocalRotation *= Angles.FromEuler(0, rotationSpeed * Time.Delta, 0);
        Node.UniformScale = 1 + pulseAmount * MathF.Sin(Time.AnimationNow * pulseFrequency);
    }

    protected override void OnContactStart(Contact contact)
    {
        // A panda that has lost takes no coins while it falls off the screen.
        var isPlayingPanda = contact.OtherNode.Get<NsPlayer>() is { IsEnabled: true };
        if (!isPlayingPanda) return;
        IsEnabled = false; // The pulse would prevent the coin from shrinking.
        Node.Get<Collider>()!.Destroy();
        this.ShowBurst();
        this.MoveBy(new(0, 1.2f), collectAnimDuration);
        this.ScaleTo(0, collectAnimDuration).Then(Node.Destroy);
        Collected();
    }
}
