namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>A tile that clears its row, its column or its neighbours when it is tapped.</summary>
public sealed class xxlSpecialTile : xxlTile
{
    public required SpecialType specialType { get; init; }

    /// <summary>Returns whether the tile clears the cell at this offset from its own cell.</summary>
    public bool Reaches(Cell offset) => specialType switch
    {
        SpecialType.Row => offset.Y == 0,
        SpecialType.Column => offset.X == 0,
        _ => offset.Touches(default), // A bomb clears the eight cells around it.
    };

    protected override void Draw(Painter painter) => painter.Draw(Props.Specials[(int)specialType], Area.Grown(4));
}
