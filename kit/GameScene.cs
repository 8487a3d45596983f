namespace Whale.Kit;

/// <summary>A scene in the one look. Its <see cref="Scene.Build"/> says what there is, in the <see cref="Widgets"/>.</summary>
public abstract class GameScene : Scene
{
    /// <summary>What lies behind it all.</summary>
    protected virtual Scenery Scenery => Scenery.Sea;

    /// <summary>What is heard behind it all, such as one of the <see cref="Tunes"/>.</summary>
    protected virtual SoundClip? Music => null;

    /// <summary>
    /// Under which name the game remembers that the child wants no sound. Each of its scenes says it, also one without a
    /// <see cref="Widgets.MuteButton"/>.
    /// </summary>
    protected internal virtual string? MuteSetting => null;

    /// <summary>Whether it goes on while another window is in front, as a film does. A game waits for its player. Neither has music then.</summary>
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
