namespace Whale.Media.Film;

/// <summary>Makes it dark behind a film. The scenery itself turns dark, since two of them would cost twice as much.</summary>
sealed class Darkness : Component
{
    static readonly Scenery Dark = Scenery.Even(Theme.Night);

    protected override void OnEnable() => Turn(Dark);
    protected override void OnDisable() => Turn(Scenery.Sea);

    void Turn(Scenery scenery)
    {
        if (World.Find<Backdrop>() is { } backdrop) backdrop.Scenery = scenery;
    }
}
