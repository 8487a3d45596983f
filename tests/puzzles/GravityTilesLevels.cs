using Whale.PlacementPuzzles.GravityTiles;

namespace Whale.Tests.Puzzles;

static class GravityTilesLevels
{
    const int MaxMoves = 1000;

    /// <summary>Number of moves that count as one try. The number of tries measures how hard a level is.</summary>
    const float MovesInTry = 10;

    public static LevelList[] Lists { get; } =
    [
        new("GravityTiles", "", LevelMaker.Seeds, 1, 14, (number, seed) =>
        {
            var level = LevelMaker.Generate(number, seed);
            return (level.ToText(), () => TriesOf(level));
        }),
    ];

    /// <summary>Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>.</summary>
    static double[] TriesOf(Level level)
    {
        var start = (Cell: level.Fall(level.Start!.Value, Cell.Down), Gravity: Cell.Down);
        var paths = new Dictionary<(Cell, Cell), (Cell Cell, Cell Gravity)[]>();
        return TrialAndErrorPlayer.Tries((style, dice) =>
        {
            var (now, moves, done) = (start, 0, new Dictionary<((Cell, Cell), (Cell Cell, Cell)), int>());
            while (now.Cell != level.Flag && moves++ < MaxMoves)
            {
                if (!paths.TryGetValue(now, out var open)) paths[now] = open = [.. MovesFrom(now.Cell, now.Gravity)];
                var (chosen, next) = open.Select(next => ((style == PlayStyle.Hasty ? now : next, next), next)).MinBy(move => done.GetValueOrDefault(move.Item1) + dice.Range(0f, 0.9f));
                var hurts = level.IsDeadly(next.Cell);
                done[chosen] = done.GetValueOrDefault(chosen) + (hurts ? MaxMoves : 1);
                now = hurts ? start : next;
            }
            return moves / MovesInTry;
        });

        IEnumerable<(Cell, Cell)> MovesFrom(Cell cell, Cell gravity) =>
            from move in Enum.GetValues<Move>()
            let step = move > Move.WalkRight ? cell : cell + Level.Sideways(gravity, move == Move.WalkLeft)
            where step == cell || level.CanEnter(step)
            let next = Level.GravityAfter(move, gravity)
            select (step == level.Flag ? step : level.Fall(step, next), next);
    }
}
