namespace Whale.TapGames.TapBird;

/// <summary>Flies ahead, and flaps its wings once at each tap. The first tap only lets it off.</summary>
public sealed class Bird : Component
{
    const float jumpCooldown = 0.1f;

    /// <summary>No bird flies higher.</summary>
    const float Ceiling = 4.4f;

    /// <summary>Units a second: it sinks no faster.</summary>
    const float MaxFallSpeed = 1.1f;

    /// <summary>Acts for one step of the physics.</summary>
    const float flyForce = 200;

    public GameControl game;
    public Node wing;

    double lastJumpTime;

    Body2D Body => Node.Get<Body2D>()!;

    /// <summary>It hovers at the beginning of the way.</summary>
    public void ResetBird()
    {
        Body.Type = BodyType.Kinematic;
        this.StopTweens();
        (Node.Position2D, Node.Angle) = (new(0, 2), 0);
        this.MoveBy(new(0, 0.3f), 0.6f).Ease(Ease.InOut).PingPong().Repeat();
        Flap();
    }

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        if (World.Pointer.HasTapped) Tap();
        if (!game.gameStarted) return;
        Body.Velocity = new(GameControl.scrollSpeed, Math.Clamp(Body.Velocity.Y, -MaxFallSpeed, Node.Position2D.Y > Ceiling ? 0 : float.MaxValue));
        Node.Angle = Math.Clamp(Body.Velocity.Y * 8, -30, 25);
    }

    void Tap()
    {
        if (!game.gameStarted) SetOff();
        else if (Time.Now - lastJumpTime >= jumpCooldown) Jump();
    }

    void SetOff()
    {
        this.StopTweens();
        Body.Type = BodyType.Dynamic;
        game.startGame();
    }

    void Jump()
    {
        lastJumpTime = Time.Now;
        Body.Velocity = new(GameControl.scrollSpeed, 0);
        Body.AddForce(new(0, flyForce));
        Flap();
        Sound.Play(Sounds.Jump, 0.6f);
    }

    void Flap()
    {
        wing.StopTweens();
        wing.Angle = 0;
        wing.TurnBy(-50, 0.1f).PingPong().Repeat(2);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!game.gameStarted) return;
        if (contact.IsSolid) Die();
        else Score(contact.Node);
    }

    /// <summary>For a gap that it flew into, or a star.</summary>
    void Score(Node gap)
    {
        game.BirdScored();
        gap.Get<Pipe>()?.Vanish();
    }

    void Die()
    {
        Body.Velocity = default;
        this.Burst(look: BurstLook.Puff);
        this.TurnTo(-170, 0.7f);
        game.BirdDied();
    }
}
