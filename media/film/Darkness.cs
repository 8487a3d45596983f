namespace Whale.Media.Film;

/// <summary>
/// Darkens the scene's background while a film is shown. It replaces the scenery, because drawing a second one over it would cost twice as
/// much.
/// </summary>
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
