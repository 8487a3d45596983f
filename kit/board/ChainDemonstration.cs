namespace Whale.Kit;

/// <summary>
/// The movement with which the guide hand demonstrates an example of a <see cref="Chain{T}"/>. The hand rests, touches one cell after the
/// other, and rests again.
/// </summary>
sealed class ChainDemonstration
{
    /// <summary>Seconds for which the hand rests before and after each demonstration.</summary>
    const float RestSeconds = 0.5f;

    /// <summary>Seconds that the hand takes to move from one cell to the next.</summary>
    const float StepSeconds = 0.45f;

    float seconds;

    /// <summary>The cells that the hand touches.</summary>
    public Cell[] Example { get; private set; } = [];

    public bool HasBegun => seconds >= RestSeconds;
    public bool IsOver => seconds > RestSeconds * 2 + StepSeconds * LastIndex;

    /// <summary>Number of cells that the hand has touched so far.</summary>
    public int TouchedCells => seconds > RestSeconds ? (int)HandIndex + 1 : 0;

    int LastIndex => Example.Length - 1;

    /// <summary>Index of the cell on which the hand is. Between two cells, it is a fraction.</summary>
    float HandIndex => Math.Clamp((seconds - RestSeconds) / StepSeconds, 0, LastIndex);

    /// <param name="skipsRest">Whether the hand touches the first cell without a rest.</param>
    public void Begin(Cell[] example, bool skipsRest)
    {
        Example = example;
        seconds = skipsRest ? RestSeconds : 0;
    }

    public void Repeat() => seconds = 0;

    public void Advance(float elapsedSeconds) => seconds += elapsedSeconds;

    /// <summary>Returns the position of the hand.</summary>
    /// <param name="positionOf">Returns the position of a cell.</param>
    public Vector2 HandPosition(Func<Cell, Vector2> positionOf)
    {
        var lastPosition = positionOf(Example[(int)HandIndex]);
        var nextPosition = positionOf(Example[(int)MathF.Ceiling(HandIndex)]);
        return Vector2.Lerp(lastPosition, nextPosition, Ease.Smooth(HandIndex % 1));
    }
}
