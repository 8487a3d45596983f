using Whale.Engine.Storage;
using Whale.PlacementPuzzles.GravityTiles;
using Whale.Tests.LevelMakers;
// The cell in which the character stands, and the direction in which it falls.
using State = (Whale.Kit.Cell Cell, Whale.Kit.Cell Gravity);

namespace Whale.Tests.Puzzles;

/// <summary>
/// The levels of GravityTiles, in which the child turns the room so that a character falls towards a flag. Measures how hard they are.
/// </summary>
static class GravityTilesLevels
{
    /// <summary>A simulated child gives up after this many moves.</summary>
    const int MaxMoves = 1000;

    /// <summary>Number of moves that count as one try. The difficulty of all puzzles is measured in tries.</summary>
    const float MovesInTry = 10;

    public static LevelList[] Lists { get; } =
    [
        new(
            "GravityTiles",
            LevelShelf.BuiltInCount,
            LevelShelf.BuiltInFile,
            Load: number => Describe(Load(number)),
            Make: (number, seed) => Describe(GravityTilesMaker.Make(number, seed)),
            TargetTries: (InFirstLevel: 1, InLastLevel: 14)),
    ];

    /// <summary>Reads a built-in level. Unlike the game, refuses one in which a line has a mistake.</summary>
    public static Level Load(int number) => LevelFile.Read(LevelShelf.BuiltInFile(number), Parse);

    static Level Parse(string text)
    {
        var log = new Log();
        log.Written += entry => throw new FormatException(entry.Text);
        var level = Level.Read(text, log);
        if (level.Start != null && level.Flag != null) return level;
        throw new FormatException("The character or the flag is missing.");
    }

    static PuzzleLevel Describe(Level level) => new(level.ToText(), Fingerprint: level.ToText(), MeasureTries: () => TriesOf(level));

    /// <summary>Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>.</summary>
    static double[] TriesOf(Level level)
    {
        var cellBelowStart = level.Fall(level.Start!.Value, Cell.Down); // The level begins with a fall.
        var start = (Cell: cellBelowStart, Gravity: Cell.Down);
        var knownOutcomes = new Dictionary<State, State[]>();
        return TrialAndErrorPlayer.Tries((style, dice) => CountMoves(style, dice) / MovesInTry);

        // Returns how many moves a simulated child needs. The child always makes the move that they have tried least often, and guesses
        // between equals.
        int CountMoves(PlayStyle style, Dice dice)
        {
            var timesTried = new Dictionary<(State? From, State To), int>();
            var state = start;
            for (var moveCount = 0; moveCount < MaxMoves; moveCount++)
            {
                if (state.Cell == level.Flag) return moveCount;
                var next = OutcomesFrom(state).MinBy(Reluctance);
                var move = MoveTo(next);
                var isDeadly = level.IsDeadly(next.Cell);
                // A deadly move counts as tried so often that the child avoids it from then on.
                var addedTimes = isDeadly ? MaxMoves : 1;
                timesTried[move] = timesTried.GetValueOrDefault(move) + addedTimes;
                state = isDeadly ? start : next;
            }
            return MaxMoves;

            // Returns a number that is lower for moves that the child has tried less often.
            float Reluctance(State outcome)
            {
                var whim = dice.Range(0f, 0.9f); // Below 1, so it decides only between moves that were tried equally often.
                return timesTried.GetValueOrDefault(MoveTo(outcome)) + whim;
            }

            // Returns what the child remembers of a move. A curious child remembers only its outcome, and so prefers outcomes that are new.
            // A hasty child also remembers where the move began, and so may reach the same outcome from several states.
            (State? From, State To) MoveTo(State outcome)
            {
                if (style == PlayStyle.Curious) return (null, outcome);
                return (state, outcome);
            }
        }

        // Returns the states to which the possible moves lead. They are calculated only once for all simulated children.
        State[] OutcomesFrom(State state)
        {
            if (knownOutcomes.TryGetValue(state, out var outcomes)) return outcomes;
            outcomes = [.. FindOutcomes(state)];
            knownOutcomes[state] = outcomes;
            return outcomes;
        }

        IEnumerable<State> FindOutcomes(State state)
        {
            foreach (var move in Enum.GetValues<Move>())
            {
                var cell = state.Cell;
                if (move is Move.WalkLeft or Move.WalkRight)
                {
                    cell += Level.Sideways(state.Gravity, isLeft: move == Move.WalkLeft);
                    if (!level.CanEnter(cell)) continue;
                }
                var gravity = Level.GravityAfter(move, state.Gravity); // Walking doesn't change it.
                // A character that reaches the flag has won, and doesn't fall any more.
                var end = cell == level.Flag ? cell : level.Fall(cell, gravity);
                yield return (end, gravity);
            }
        }
    }
}
