using Whale.Vision.RedBlue;

namespace Whale.Vision.SupplyDrop;

/// <summary>Moves a red and a blue aircraft apart and back together, and drops a box when the child taps.</summary>
public sealed class jhfkPlaneController : Component
{
    /// <summary>Each aircraft moves this many units to the left and to the right of its starting position.</summary>
    const float separationDistance = 1;

    /// <summary>Angular frequency at which the aircraft move apart and back together, in radians per second.</summary>
    const float animationSpeed = 2;

    /// <summary>Initial velocity of a box, in units per second.</summary>
    public static readonly Vector2 throwVelocity = new(5, 0);

    public RedBluePair planes;
    public jhfkGameManager game;
    public Template supplyBoxTemplate;
    public Node spawnPoint;

    bool isAnimating;

    /// <summary>Phase of the movement in radians, not a time in seconds.</summary>
    float animationTime;

    public void StartPlaneAnimation()
    {
        isAnimating = true;
        animationTime = 0;
    }

    public void StopPlaneAnimation()
    {
        isAnimating = false;
        planes.Offset = 0;
    }

    protected override void OnUpdate()
    {
        if (!isAnimating) return;
        animationTime += Time.Delta * animationSpeed;
        planes.Offset = MathF.Sin(animationTime) * separationDistance;
        if (game.IsPlaying && World.Pointer.WasTapOrSpacePressed) DropBox();
    }

    void DropBox()
    {
        var box = supplyBoxTemplate.Instantiate(World.SceneRoot, spawnPoint.Position);
        box.Add(new jhfkSupplyBox { game = game });
        box.Get<Body2D>()!.Velocity = throwVelocity;
        Sound.Play(Sounds.Whoosh);
    }
}
