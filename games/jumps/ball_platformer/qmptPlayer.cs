namespace Whale.Jumps.BallPlatformer;

/// <summary>The ball: it rolls, jumps from the ground, and climbs where a creeper grows.</summary>
public sealed class qmptPlayer : Component
{
    public const float Radius = 0.6f;

    /// <summary>Of the force of a held button, and what slows the ball down: together they end at six units a second.</summary>
    const float m_MoveSpeed = 50, Drag = 50f / 6;
    const float m_JumpForce = 10, JumpBoost = 3, m_ClimbSpeed = 4, BoostSeconds = 5;

    public Button leftButton, rightButton, jumpButton;

    int climbs;
    double boostEnd;

    public required Action Smashed;

    public bool m_CanJump { get; private set; }
    public bool m_IsClimbing => climbs > 0;

    Body2D Body => Node.Get<Body2D>()!;

    protected override void OnUpdate()
    {
        if (!jumpButton.IsPressed || !m_CanJump || m_IsClimbing) return;
        m_CanJump = false;
        Body.Velocity = new(Body.Velocity.X, m_JumpForce + (Time.Now < boostEnd ? JumpBoost : 0));
        Sound.Play(Sounds.Jump);
    }

    protected override void OnFixedUpdate()
    {
        var way = Steering.Between(leftButton, rightButton);
        Body.GravityScale = m_IsClimbing ? 0 : 2;
        if (m_IsClimbing) Body.Velocity = new Vector2(way, jumpButton.IsPressed ? 1 : Steering.Arrows(Input).Y) * m_ClimbSpeed;
        else Body.AddForce(new(way * m_MoveSpeed - Body.Velocity.X * Drag, 0));
    }

    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Tag == "Ground") m_CanJump = true;
        else if (contact.Node.Tag == "daoju") climbs++;
        else if (contact.Node.Tag == "FallDetector") Smash();
    }

    protected override void OnTouchEnd(Contact contact)
    {
        if (contact.Node.Tag == "daoju") climbs--;
    }

    /// <summary>Throws it up, however it came.</summary>
    public void Bounce(float force)
    {
        Body.Velocity = new(Body.Velocity.X, force);
        m_CanJump = false;
    }

    public void ApplyJumpBoost() => boostEnd = Time.Now + BoostSeconds;

    /// <summary>It grows back only where it has room again.</summary>
    public void ApplySizeChange(float scaleMultiplier)
    {
        Resize(scaleMultiplier);
        Run(GrowBack());

        IEnumerator<Wait> GrowBack()
        {
            yield return Wait.Seconds(BoostSeconds);
            yield return Wait.While(() => World.Physics2D.AllInCircle(Node.Position2D + new Vector2(0, Radius * 0.6f), Radius * 0.9f).Exists(other => other.Node.Tag == "Ground"));
            Resize(1);
        }
    }

    void Resize(float scale)
    {
        Node.Get<CircleCollider>()!.Radius = Radius * scale;
        Node.Child("Look")!.ScaleTo(scale, 0.2f);
    }

    public void Smash()
    {
        Burst.At(Node.Parent!, Node.Position, BurstLook.Bubbles);
        Sound.Play(Sounds.Pop);
        Node.Hide();
        Smashed();
    }
}
