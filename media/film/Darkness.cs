namespace Whale.Media.Film;

/// <summary>Makes it dark behind a film. The scenery itself turns dark, since two of them would cost twice as much.</summary>
sealed class Darkness : Component
{
    Scenery other = Scenery.Even(Theme.Night);

    protected override void OnEnable() => Turn();
    protected override void OnDisable() => Turn();

    void Turn()
    {
        if (World.Find<Backdrop>() is { } backdrop) (backdrop.Scenery, other) = (other, backdrop.Scenery);
    }
}
