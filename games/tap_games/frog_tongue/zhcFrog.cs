namespace Whale.TapGames.FrogTongue;

/// <summary>Turns round and round. At a press, wherever it is, the tongue shoots out the way it looks. It has only one.</summary>
public sealed class zhcFrog : Component
{
    const float tongueSpeed = 10;
    const float tongueMaxDistance = 5;

    /// <summary>Degrees a second.</summary>
    public float rotationSpeed;

    public Template tongue;

    Node? shot;

    /// <summary>Its tongue brought something home.</summary>
    public Signal<zhcInsect> Caught { get; } = new();

    bool canShoot => !shot;

    protected override void OnUpdate()
    {
        Node.Angle += rotationSpeed * Time.Delta;
        if (!Input.WasPointerPressed) return;
        Node.Pop(1.08f);
        if (canShoot) ShootTongue();
    }

    /// <summary>It begins under the frog, which turns on while it is out.</summary>
    void ShootTongue()
    {
        shot = tongue.Make(World.SceneRoot);
        shot.Angle = Node.Angle;
        shot.Get<zhcTongue>()!.Initialize(this, tongueSpeed, tongueMaxDistance, Node.Position2D, Angles.Direction(Node.Angle + 90));
        Sound.Play(Sounds.Whoosh);
    }
}
