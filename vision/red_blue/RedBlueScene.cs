namespace Whale.Vision.RedBlue;

/// <summary>A scene for red and blue glasses. What only one eye shall see stands on still ground that is dark to both.</summary>
public abstract class RedBlueScene : GameScene
{
    protected sealed override Scenery Scenery { get; } =
        new(Color.Hex("#0C1430"), Color.Hex("#090F24"), Color.Clear, Color.Clear, Flecks.None, 0, default);
}
