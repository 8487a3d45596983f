namespace Whale.TapGames.FrogTongue;

/// <summary>The frog. It rotates all the time, and shoots out its tongue when the player taps.</summary>
public sealed class zhcFrog : Component
{
    public const float tongueSpeed = 10;
    public const float tongueMaxDistance = 5;

    /// <summary>Degrees per second.</summary>
    public const float rotationSpeed = 90;

    public Template tongue;

    Node? shot;

    /// <summary>Raised when the tongue brings back an insect or the bomb.</summary>
    public Signal<zhcInsect> Caught { get; } = new();

    protected override void OnUpdate()
    {
        Node.LocalAngle += rotationSpeed * Time.Delta;
        if (!shot && World.Pointer.WasActionPressed) ShootTongue();
    }

    protected override void OnDisable()
    {
        if (shot) shot.Destroy();
    }

    void ShootTongue()
    {
        shot = tongue.Instantiate(World.SceneRoot);
        shot.LocalAngle = Node.LocalAngle;
        shot.Get<zhcTongue>()!.Initialize(this, tongueSpeed, tongueMaxDistance, Node.Position2D, Angles.Direction(Node.LocalAngle + 90));
        Node.PunchScale(1.08f);
        Sound.Play(Sounds.Whoosh);
    }
}
