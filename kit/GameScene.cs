namespace Whale.Kit;

/// <summary>A scene in the one look. Its <see cref="Scene.Build"/> says what there is, in the <see cref="Words"/>.</summary>
public abstract class GameScene : Scene
{
    /// <summary>What lies behind it all.</summary>
    protected virtual Scenery Scenery => Scenery.Sea;

    protected override void Lay()
    {
        var behind = Root.AddChild("Backdrop").Add(new Canvas { Order = -100 });
        behind.Node.Add(new Backdrop { Scenery = Scenery });
        base.Lay();
    }
}
