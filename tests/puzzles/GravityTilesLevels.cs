using Whale.PlacementPuzzles.GravityTiles;

namespace Whale.Tests.Puzzles;

static class GravityTilesLevels
{
    const int Children = 100, MostMoves = 2000;

    /// <summary>So many moves are worth a try.</summary>
    const float MovesInTry = 10;

    public static LevelList[] Lists { get; } =
    [
        new("GravityTiles", "", LevelMaker.Seeds, 1, 25, (number, seed) =>
        {
            var level = LevelMaker.Deal(number, seed);
            return (level.ToText(), () => Enumerable.Range(1, Children).Average(child => MathF.Max(1, MovesOf(level, new(child)) / MovesInTry)));
        }),
    ];

    /// <summary>Nothing can be taken back here. A child does what it has done least in a place, and never again what hurt.</summary>
    static int MovesOf(Level level, Dice dice)
    {
        var tried = new Dictionary<(Cell, Cell, Move), int>();
        var start = level.Fall(level.Start!.Value, Cell.Down);
        var (cell, pull) = (start, Cell.Down);
        for (var moves = 1; moves < MostMoves; moves++)
        {
            var ways = Enum.GetValues<Move>();
            dice.Shuffle(ways);
            var move = ways.Where(way => way > Move.WalkRight || level.CanEnter(StepTo(way))).MinBy(way => tried.GetValueOrDefault((cell, pull, way)));
            var before = (cell, pull, move);
            if (move <= Move.WalkRight) cell = StepTo(move);
            if (cell == level.Flag) return moves;
            pull = Level.PullAfter(move, pull);
            cell = level.Fall(cell, pull);
            if (cell == level.Flag) return moves;
            var hurts = level.IsDeadly(cell);
            if (hurts) (cell, pull) = (start, Cell.Down);
            tried[before] = tried.GetValueOrDefault(before) + (hurts ? 1000 : 1);
        }
        return MostMoves;

        Cell StepTo(Move way) => cell + Level.SideOf(pull, way == Move.WalkLeft);
    }
}
