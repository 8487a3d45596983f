namespace Whale.TapGames.FrogTongue;

/// <summary>Turns round and round. At a tap its tongue shoots out the way it looks, and it rests until that is back.</summary>
public sealed class zhcFrog : Component
{
    public const float tongueSpeed = 10;
    public const float tongueMaxDistance = 5;

    /// <summary>Degrees a second.</summary>
    public const float rotationSpeed = 90;

    public Template tongue;

    Node? shot;

    /// <summary>Its tongue brought something home.</summary>
    public Signal<zhcInsect> Caught { get; } = new();

    protected override void OnUpdate()
    {
        if (shot) return;
        Node.Angle += rotationSpeed * Time.Delta;
        if (World.Pointer.HasTapped) ShootTongue();
    }

    protected override void OnDisable()
    {
        if (shot) shot.Destroy();
    }

    /// <summary>It begins under the frog.</summary>
    void ShootTongue()
    {
        shot = tongue.Instantiate(World.SceneRoot);
        shot.Angle = Node.Angle;
        shot.Get<zhcTongue>()!.Initialize(this, tongueSpeed, tongueMaxDistance, Node.Position2D, Angles.Direction(Node.Angle + 90));
        Node.Pop(1.08f);
        Sound.Play(Sounds.Whoosh);
    }
}
