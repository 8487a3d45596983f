namespace Whale.Vision.RedBlue;

/// <summary>
/// A scene that the child watches through glasses with a red and a blue lens. The background is static and dark, so that pictures for one
/// eye stand out.
/// </summary>
public abstract class RedBlueScene : GameScene
{
    protected sealed override Scenery Scenery { get; } =
        new(Color.Hex("#0C1430"), Color.Hex("#090F24"), Color.Clear, Color.Clear, FloatingObjects.None, 0, default);
}
