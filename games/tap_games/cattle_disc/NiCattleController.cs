namespace Whale.TapGames.CattleDisc;

/// <summary>A cow. It jumps straight up from the planet's middle to its rim, and then walks around it clockwise.</summary>
public sealed class NiCattleController : Component
{
    /// <summary>Radius of the circle on which the cows walk.</summary>
    const float radius = 2.5f;

    /// <summary>Units per second.</summary>
    const float moveSpeed = 5;

    /// <summary>Degrees per second.</summary>
    public float rotationSpeed;

    public NiGameManager game;

    float distance;

    /// <summary>Position of the cow on the rim of the planet, in degrees: 0 is on the right, and 90 at the top.</summary>
    float angle = 90;

    public bool isOnDisc { get; private set; }

    /// <summary>Puts the cow on the rim of the planet, and makes it walk.</summary>
    public void StandAt(float degrees)
    {
        (angle, distance) = (degrees, radius);
        UpdatePosition();
        Walk();
    }

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        if (isOnDisc) angle -= rotationSpeed * Time.Delta;
        else Fly();
        UpdatePosition();
    }

    void UpdatePosition() => (Node.Position2D, Node.LocalAngle) = (Angles.Direction(angle) * distance, angle - 90);

    void Fly()
    {
        distance = MathF.Min(radius, distance + moveSpeed * Time.Delta);
        if (distance < radius) return;
        Walk();
        game.AddScore(this);
    }

    /// <summary>Makes the cow walk, rocking from side to side.</summary>
    void Walk()
    {
        isOnDisc = true;
        var look = Node.FindChild("Look")!;
        look.LocalAngle = 356;
        look.TurnBy(8, 0.2f).Ease(Ease.InOut).PingPong().Repeat();
    }

    /// <summary>Makes the cow jump off the planet into space.</summary>
    public void JumpOff()
    {
        IsEnabled = false;
        Node.MoveToLocal(Angles.Direction(angle) * radius * 4, 0.9f).Ease(Ease.In).Then(Node.Destroy);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (isOnDisc || !game.IsPlaying || contact.OtherNode.Get<NiCattleController>() is not { isOnDisc: true } other) return;
        this.ShowBurst(look: BurstLook.Puff);
        foreach (var cow in (ReadOnlySpan<NiCattleController>)[this, other]) cow.Shake(0.2f, 1);
        game.GameOver(this);
    }
}
