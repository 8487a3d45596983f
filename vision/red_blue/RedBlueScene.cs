namespace Whale.Vision.RedBlue;

/// <summary>
/// A scene that the child watches through glasses with a red and a blue lens. The background is static and dark, so that pictures for one
/// eye stand out.
/// </summary>
public abstract class RedBlueScene : GameScene
{
    protected sealed override Scenery Scenery { get; } =
        new(
            Color.Hex("#0C1430"),
            Color.Hex("#090F24"),
            FarHillColor: Color.Clear,
            NearHillColor: Color.Clear,
            FloatingObjects.None,
            FloatingObjectSize: 0,
            Drift: default);
}
