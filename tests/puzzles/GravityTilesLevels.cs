using Whale.PlacementPuzzles.GravityTiles;
// Where the character stands, and the direction in which it falls.
using State = (Whale.Kit.Cell Cell, Whale.Kit.Cell Gravity);

namespace Whale.Tests.Puzzles;

static class GravityTilesLevels
{
    const int MaxMoves = 1000;

    /// <summary>Number of moves that count as one try. The number of tries measures how hard a level is.</summary>
    const float MovesInTry = 10;

    public static LevelList[] Lists { get; } =
    [
        new("GravityTiles", LevelMaker.Seeds, TargetTries: (InFirstLevel: 1, InLastLevel: 14), (number, seed) =>
        {
            var level = LevelMaker.Generate(number, seed);
            return new GeneratedLevel(level.ToText(), MeasureTries: () => TriesOf(level));
        }),
    ];

    /// <summary>Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>.</summary>
    static double[] TriesOf(Level level)
    {
        var start = (Cell: level.Fall(level.Start!.Value, Cell.Down), Gravity: Cell.Down);
        var knownOutcomes = new Dictionary<State, State[]>();
        return TrialAndErrorPlayer.Tries((style, dice) => CountMoves(style, dice) / MovesInTry);

        // Returns how many moves a simulated child needs. The child prefers what it has tried least often, and guesses between equals.
        int CountMoves(PlayStyle style, Dice dice)
        {
            var timesTried = new Dictionary<(State? From, State To), int>();
            var state = start;
            for (var moveCount = 0; moveCount < MaxMoves; moveCount++)
            {
                if (state.Cell == level.Flag) return moveCount;
                if (!knownOutcomes.TryGetValue(state, out var outcomes))
                {
                    outcomes = [.. OutcomesFrom(state)];
                    knownOutcomes[state] = outcomes;
                }

                var next = outcomes.MinBy(Reluctance);
                var memory = MemoryOf(next);
                var isDeadly = level.IsDeadly(next.Cell);
                // A deadly move counts as tried so often that the child avoids it from then on.
                var addedTimes = isDeadly ? MaxMoves : 1;
                timesTried[memory] = timesTried.GetValueOrDefault(memory) + addedTimes;
                state = isDeadly ? start : next;
            }
            return MaxMoves;

            // Returns a number that is lower for moves that the child has tried less often.
            float Reluctance(State outcome)
            {
                var whim = dice.Range(0f, 0.9f);
                return timesTried.GetValueOrDefault(MemoryOf(outcome)) + whim;
            }

            // A curious child counts how often they have reached a state, and so looks for new states. A hasty child counts only how often
            // they have made the same move, and so returns to known states by other moves.
            (State? From, State To) MemoryOf(State outcome) => (style == PlayStyle.Curious ? null : state, outcome);
        }

        IEnumerable<State> OutcomesFrom(State state)
        {
            foreach (var move in Enum.GetValues<Move>())
            {
                var cell = state.Cell;
                if (move is Move.WalkLeft or Move.WalkRight)
                {
                    cell += Level.Sideways(state.Gravity, isLeft: move == Move.WalkLeft);
                    if (!level.CanEnter(cell)) continue;
                }
                var gravity = Level.GravityAfter(move, state.Gravity); // Only walking leaves it as it is.
                // A character that reaches the flag has won, and doesn't fall any more.
                var end = cell == level.Flag ? cell : level.Fall(cell, gravity);
                yield return (end, gravity);
            }
        }
    }
}
