namespace Whale.TapGames.FrogTongue;

/// <summary>Turns round and round. At each press, wherever it is, a tongue shoots out the way it looks.</summary>
public sealed class zhcFrog : Component
{
    /// <summary>Degrees a second.</summary>
    public float rotationSpeed = 90;

    public float tongueSpeed = 10;
    public float tongueMaxDistance = 5;
    public required Template tongue;

    protected override void OnUpdate()
    {
        Node.Angle += rotationSpeed * Time.Delta;
        if (Input.WasPointerPressed) ShootTongue();
    }

    /// <summary>It begins under the frog, which turns on while it is out.</summary>
    void ShootTongue()
    {
        var shot = tongue.Make(World.SceneRoot);
        shot.Angle = Node.Angle;
        shot.Get<zhcTongue>()!.Initialize(tongueSpeed, tongueMaxDistance, Node.Position2D, Angles.Direction(Node.Angle + 90));
        Node.Pop(1.08f);
        Sound.Play(Sounds.Whoosh);
    }
}
