namespace Whale.TapGames.CattleDisc;

/// <summary>A cow. It jumps straight up from the planet's middle to its rim, and then walks around it clockwise.</summary>
public sealed class NiCattleController : Component
{
    // NiSpawnController sets both speeds for each new cow.

    /// <summary>Speed of the jump to the rim, in units per second.</summary>
    public float moveSpeed;

    /// <summary>Speed at which the cow walks around the planet, in degrees per second.</summary>
    public float rotationSpeed;

    public NiGameManager game;

    /// <summary>Distance of the cow from the planet's middle.</summary>
    float distance;

    /// <summary>Position of the cow on the rim of the planet, in degrees: 0 is on the right, and 90 at the top.</summary>
    float angle = 90;

    /// <summary>Whether the cow walks on the rim of the planet, which is the disc. Before that, it jumps.</summary>
    public bool isOnDisc { get; private set; }

    /// <summary>Puts the cow on the rim of the planet, and makes it walk.</summary>
    public void StandAt(float degrees)
    {
        angle = degrees;
        distance = game.radius;
        UpdatePosition();
        Walk();
    }

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        if (isOnDisc) angle -= rotationSpeed * Time.Delta;
        else JumpTowardsRim();
        UpdatePosition();
    }

    void UpdatePosition()
    {
        Node.Position2D = Angles.Direction(angle) * distance;
        Node.LocalAngle = angle - 90;
    }

    void JumpTowardsRim()
    {
        distance = MathF.Min(game.radius, distance + moveSpeed * Time.Delta);
        if (distance < game.radius) return;
        Walk();
        game.OnCowLanded(this);
    }

    /// <summary>Makes the cow walk, rocking from side to side.</summary>
    void Walk()
    {
        const float rockingAngle = 4; // to each side, in degrees
        isOnDisc = true;
        var look = Node.FindChild("Look")!;
        look.LocalAngle = -rockingAngle;
        look.TurnBy(rockingAngle * 2, 0.2f).Ease(Ease.InOut).PingPong().Repeat();
    }

    /// <summary>Makes the cow jump off the planet into space.</summary>
    public void JumpOff()
    {
        IsEnabled = false;
        var destination = Angles.Direction(angle) * game.radius * 4; // outside the window
        Node.MoveToLocal(destination, 0.9f).Ease(Ease.In).Then(Node.Destroy);
    }

    /// <summary>Ends the round if this cow jumps against one that walks on the rim.</summary>
    protected override void OnContactStart(Contact contact)
    {
        if (isOnDisc || !game.IsPlaying) return;
        var other = contact.OtherNode.Get<NiCattleController>();
        if (!other || !other.isOnDisc) return;
        this.ShowBurst(look: BurstLook.Puff);
        this.Shake(0.2f, seconds: 1);
        other.Shake(0.2f, seconds: 1);
        game.GameOver(this);
    }
}
