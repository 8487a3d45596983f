namespace Whale.Runners.RoadRunner;

/// <summary>The child's car after a crash. It throws up each car that reaches it.</summary>
sealed class Wreck : Component
{
    public required Road Road { get; init; }

    protected override void OnUpdate()
    {
        if (Road.Cars.Find(car => car.IsAt(Node.Position)) is not { } car) return;
        car.Throw(new(0, 16, car.Velocity));
        Sound.Play(Sounds.Hit, 0.5f);
        Burst.ShowAt(World.SceneRoot, car.Node.Position + Vector3.UnitY, BurstLook.Puff, width: 8);
    }
}
