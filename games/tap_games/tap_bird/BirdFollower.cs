namespace Whale.TapGames.TapBird;

/// <summary>Moves the camera with the bird, which stays at the left of the screen.</summary>
public sealed class BirdFollower : Component
{
    /// <summary>Distance from the bird to the centre of the screen.</summary>
    const float DistanceAhead = 5;

    public Bird bird;

    protected override void OnLateUpdate() => Node.Position2D = new(bird.Node.Position2D.X + DistanceAhead, 0);
}
