namespace Whale.Kit;

/// <summary>
/// A scene in the common style. Override <see cref="Scene.Build"/> and create its elements with the <see cref="Widgets"/>.
/// </summary>
public abstract class GameScene : Scene
{
    /// <summary>The background of the scene.</summary>
    protected virtual Scenery Scenery => Scenery.Sea;

    /// <summary>The background music, such as one of the <see cref="Tunes"/>.</summary>
    protected virtual SoundClip? Music => null;

    /// <summary>
    /// Settings key under which the game stores that the child wants no sound. Override it in every scene of the game, even in one without
    /// a <see cref="Widgets.MuteButton"/>.
    /// </summary>
    protected internal virtual string? MuteSetting => null;

    /// <summary>
    /// Whether the scene continues while another window is in front, as a film does. By default it waits. The music stops in either case.
    /// </summary>
    protected virtual bool RunsInBackground => false;

    protected override void BuildWhole()
    {
        Add(new PausesWhenUnfocused { GoesOnSilently = RunsInBackground });
        var behind = Root.AddChild("Backdrop").Add(new Canvas { Order = -100 });
        behind.Node.Add(new Backdrop { Scenery = Scenery });
        if (MuteSetting is { } setting) Root.Add(new Mute(setting));
        World.Sound.PlayMusic(Music);
        base.BuildWhole();
    }
}
