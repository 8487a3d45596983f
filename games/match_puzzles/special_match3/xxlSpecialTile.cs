namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>Clears its row, its column or all around it when it is tapped.</summary>
public sealed class xxlSpecialTile : xxlTile
{
    public required SpecialType specialType { get; init; }

    public bool Reaches(Cell direction) => specialType switch
    {
        SpecialType.Row => direction.Y == 0,
        SpecialType.Column => direction.X == 0,
        _ => direction.Touches(default),
    };

    protected override void Draw(Painter painter) => painter.Draw(Props.Specials[(int)specialType], Area.Grown(4));
}
