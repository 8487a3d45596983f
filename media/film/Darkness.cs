namespace Whale.Media.Film;

/// <summary>Replaces the scene's background with a dark one while a film is shown. An overlay would be slower.</summary>
sealed class Darkness : Component
{
    Scenery other = Scenery.Plain(Theme.Night);

    protected override void OnEnable() => Turn();
    protected override void OnDisable() => Turn();

    void Turn()
    {
        if (World.Find<Backdrop>() is { } backdrop) (backdrop.Scenery, other) = (other, backdrop.Scenery);
    }
}
