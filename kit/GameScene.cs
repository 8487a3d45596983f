namespace Whale.Kit;

/// <summary>
/// Base class for scenes in the common style of all games. Override <see cref="Scene.Build"/> and create the elements with
/// <see cref="Widgets"/>.
/// </summary>
public abstract class GameScene : Scene
{
    protected virtual Scenery Scenery => Scenery.Sea;

    /// <summary>The background music, such as one of the <see cref="Tunes"/>.</summary>
    protected virtual SoundClip? Music => null;

    /// <summary>
    /// Settings key that stores whether the game is muted. All scenes of a game need the same key. Null if the game has no mute button.
    /// </summary>
    protected internal virtual string? MuteSettingKey => null;

    /// <summary>Whether the scene continues while another window has the focus. The scene's sound pauses in any case.</summary>
    protected virtual bool RunsInBackground => false;

    /// <summary>Adds what all games have, such as the background, and then calls <see cref="Scene.Build"/>.</summary>
    protected override void BuildWithSharedObjects()
    {
        Add(new PausesWhenUnfocused { PausesOnlySound = RunsInBackground });
        // A canvas with a negative order is behind the world.
        var background = Root.AddChild("Backdrop").Add(new Canvas { Order = -100 });
        background.Node.Add(new Backdrop { Scenery = Scenery });
        if (MuteSettingKey is { } setting) Root.Add(new Mute(setting));
        World.Sound.PlayMusic(Music);
        base.BuildWithSharedObjects();
    }
}
