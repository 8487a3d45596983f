namespace Whale.Media.Film;

/// <summary>Replaces the scene's background with a dark one while a film is shown. An overlay would be slower.</summary>
sealed class Darkness : Component
{
    /// <summary>The dark background. While that one is visible, the scene's own background.</summary>
    Scenery hiddenScenery = Scenery.Plain(Theme.Night);

    protected override void OnEnable() => SwapBackgrounds();
    protected override void OnDisable() => SwapBackgrounds();

    void SwapBackgrounds()
    {
        if (World.Find<Backdrop>() is not { } backdrop) return;
        (backdrop.Scenery, hiddenScenery) = (hiddenScenery, backdrop.Scenery);
    }
}
