namespace Whale.TapGames.FrogTongue;

/// <summary>The frog. It rotates, and shoots out its tongue when the player taps.</summary>
public sealed class zhcFrog : Component
{
    /// <summary>If the frog misses an object in front of it by no more than this many degrees, it faces the object.</summary>
    const float FacingTolerance = 2;

    /// <summary>Units per second.</summary>
    public float tongueSpeed = 10;

    /// <summary>
    /// Largest distance of the tongue's tip from the frog's middle. It has to be longer than <see cref="zhcGameManager.spawnRadius"/>.
    /// </summary>
    public float tongueMaxDistance = 5;

    /// <summary>Degrees per second.</summary>
    public float rotationSpeed = 90;

    public Template tongue;

    /// <summary>Dots in front of the frog, which show where its tongue will go. The scene sets where they begin.</summary>
    public Line aim;

    /// <summary>The tongue while it is out of the frog's mouth.</summary>
    Node? currentTongue;

    /// <summary>Raised when the tongue brings back an insect or the bomb.</summary>
    public Signal<zhcInsect> Caught { get; } = new();

    /// <summary>Whether the frog stops rotating, so that a child who is learning the game can tap without hurry.</summary>
    public bool IsWaiting { get; set; }

    /// <summary>Direction in which the frog looks, in degrees. Its picture points up.</summary>
    float GazeAngle => Node.LocalAngle + 90;

    /// <summary>Returns whether the tongue would now hit an object in the middle.</summary>
    public bool CanCatch(Node prey)
    {
        if (currentTongue) return false;
        var preyAngle = Angles.FromDirection(prey.Position2D - Node.Position2D);
        return MathF.Abs(Angles.Difference(GazeAngle, preyAngle)) <= FacingTolerance;
    }

    protected override void OnCreate() => aim.Points.Add(new(0, tongueMaxDistance));

    protected override void OnUpdate()
    {
        if (!IsWaiting) Node.LocalAngle += rotationSpeed * Time.Delta;
        if (!currentTongue && World.Pointer.WasTapOrSpacePressed) ShootTongue();
    }

    protected override void OnDisable()
    {
        if (currentTongue) currentTongue.Destroy();
    }

    void ShootTongue()
    {
        var direction = Angles.Direction(GazeAngle);
        currentTongue = tongue.Instantiate(World.SceneRoot);
        currentTongue.LocalAngle = Node.LocalAngle;
        currentTongue.Get<zhcTongue>()!.Initialize(this, tongueSpeed, tongueMaxDistance, start: Node.Position2D, direction);
        Node.PunchScale(1.08f);
        Sound.Play(Sounds.Whoosh);
    }
}
