namespace Whale.Media.Film;

/// <summary>Replaces the scene's background with a dark one while a film is shown. An overlay would be slower.</summary>
sealed class Darkness : Component
{
    /// <summary>The background that isn't visible: the dark one at first, and the scene's own one while a film is shown.</summary>
    Scenery hiddenScenery = Scenery.Plain(Theme.Night);

    protected override void OnEnable() => SwapBackgrounds();
    protected override void OnDisable() => SwapBackgrounds();

    void SwapBackgrounds()
    {
        if (World.Find<Backdrop>() is not { } backdrop) return;
        (backdrop.Scenery, hiddenScenery) = (hiddenScenery, backdrop.Scenery);
    }
}
