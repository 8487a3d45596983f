namespace Whale.Shooters.PlanetDefence;

/// <summary>Keys with which authors can look at the animations of the planet.</summary>
public sealed class AnimContr : Component
{
    protected override void OnUpdate()
    {
        var planet = Node.Get<bwxxPlanet>()!;
        if (Input.WasPressedByAuthor(Key.S)) planet.FallAsleep();
        if (Input.WasPressedByAuthor(Key.W)) planet.WakeUp();
        if (Input.WasPressedByAuthor(Key.D)) planet.Vanish();
    }
}
