namespace Whale.TapGames.FrogTongue;

/// <summary>The frog. It rotates all the time, and shoots out its tongue when the player taps.</summary>
public sealed class zhcFrog : Component
{
    /// <summary>Units per second.</summary>
    public const float tongueSpeed = 10;

    /// <summary>Units from the frog's middle to the tip of its tongue, when the tongue is longest.</summary>
    public const float tongueMaxDistance = 5;

    /// <summary>Degrees per second.</summary>
    public const float rotationSpeed = 90;

    public Template tongue;

    /// <summary>The tongue while it is out of the frog's mouth.</summary>
    Node? currentTongue;

    /// <summary>Raised when the tongue brings back an insect or the bomb.</summary>
    public Signal<zhcInsect> Caught { get; } = new();

    protected override void OnUpdate()
    {
        Node.LocalAngle += rotationSpeed * Time.Delta;
        if (!currentTongue && World.Pointer.WasTapOrSpacePressed) ShootTongue();
    }

    protected override void OnDisable()
    {
        if (currentTongue) currentTongue.Destroy();
    }

    void ShootTongue()
    {
        var direction = Angles.Direction(Node.LocalAngle + 90); // The frog's picture points up.
        currentTongue = tongue.Instantiate(World.SceneRoot);
        currentTongue.LocalAngle = Node.LocalAngle;
        currentTongue.Get<zhcTongue>()!.Initialize(this, tongueSpeed, tongueMaxDistance, start: Node.Position2D, direction);
        Node.PunchScale(1.08f);
        Sound.Play(Sounds.Whoosh);
    }
}
