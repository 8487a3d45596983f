namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>The face on the caterpillar's head.</summary>
public sealed class MainCubeManager : Component
{
    /// <summary>Places the face just in front of its cube.</summary>
    const float FaceZ = -0.48f;

    /// <summary>
    /// Praise for a new cube, indexed by its number of neighbours in the caterpillar. Every new cube touches the previous one, so one
    /// neighbour alone brings no praise.
    /// </summary>
    public TextState[] states = [new([]), new([]), new(["不错！", "好！"]), new(["真棒！", "好厉害！"]), new(["太厉害了！"])];

    /// <summary>Lets the face glide to another cube. <see cref="JumpTo"/> puts it there at once.</summary>
    public void ResetPosition(Cell cell) => Node.MoveToLocal3D(PositionOn(cell), 0.15f);

    /// <summary>
    /// Praises the child for curling up the caterpillar, so that the new cube touches several others. The more it touches, the higher the
    /// praise.
    /// </summary>
    /// <param name="hitsCount">Number of the caterpillar's cubes that touch the new cube.</param>
    public void PraiseIfCurledUp(int hitsCount)
    {
        if (hitsCount >= states.Length) return;
        var praise = states[hitsCount];
        if (praise.texts.Length > 0) Node.ShowFloatingText(Random.Pick(praise.texts), praise.color);
    }

    /// <summary>Puts the face on a cube at once.</summary>
    public void JumpTo(Cell cell)
    {
        Node.StopTweens();
        Node.LocalPosition = PositionOn(cell);
    }

    static Vector3 PositionOn(Cell cell) => new(cell.X, cell.Y, FaceZ);
}
