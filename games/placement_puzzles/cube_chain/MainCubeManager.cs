namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>The face on the caterpillar's head.</summary>
public sealed class MainCubeManager : Component
{
    /// <summary>Praise for a new cube, indexed by its number of neighbours.</summary>
    static readonly string[][] Words = [[], [], ["不错！", "好！"], ["真棒！", "好厉害！"], ["太厉害了！"]];

    public void ResetPosition(Cell cell) => Node.MoveToLocal3D(new(cell.X, cell.Y, -0.48f), 0.15f);

    public void Praise(int hitsCount)
    {
        if (Words[hitsCount] is { Length: > 0 } words) Node.ShowFloatingText(Random.Pick(words));
    }

    public void JumpTo(Cell cell)
    {
        Node.StopTweens();
        Node.LocalPosition = new(cell.X, cell.Y, -0.48f);
    }
}
