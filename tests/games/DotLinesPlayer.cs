using Whale.LinePuzzles.DotLines;

namespace Whale.Tests.Games;

/// <summary>Solves a level by connecting the dots with lines that don't cross.</summary>
sealed class DotLinesPlayer(Play play)
{
    static readonly Vector2[] Sides = [new(1, 0), new(-1, 0), new(0, 1), new(0, -1)];

    /// <summary>Lines that solve the level in <see cref="plannedLevel"/>.</summary>
    List<List<Vector2>> plannedLines = [];

    int plannedLevel;

    IEnumerable<LiDot> Dots => play.World.FindAll<LiDot>();

    /// <summary>The level that the game shows, as in "第3关".</summary>
    public int Level
    {
        get
        {
            var levelText = play.Texts.Single(text => text.StartsWith('第'));
            return int.Parse(levelText[1..^1]);
        }
    }

    public void ConnectNextDots(SimulatedChild child)
    {
        if (plannedLevel != Level)
        {
            plannedLevel = Level;
            plannedLines = Solve();
        }
        var nextLine = plannedLines.Find(IsMissing);
        if (nextLine == null) return;
        // Before they draw, the child searches for the two dots. This takes twice their reaction time.
        child.Draw([.. nextLine.Select(ScreenPositionOf)], reactionTimesToSearch: 2);

        // Returns whether the line's first dot isn't connected yet.
        bool IsMissing(List<Vector2> line) => Dots.Any(dot => dot.Node.Position2D == line[0] && !dot.IsConnected);
    }

    public Vector2 ScreenPositionOf(Vector2 position) => play.World.Viewport.WorldToScreen(new(position, 0));

    /// <summary>Returns a line for each pair of dots. No two lines cross.</summary>
    public List<List<Vector2>> Solve()
    {
        var dice = new Dice(seed: 1);
        var pairs = Dots.GroupBy(dot => dot.dotColor).Select(PositionsOf).ToArray();
        while (true)
        {
            // If the lines of the last attempt have left no space for a pair, another order of the pairs may help.
            dice.Shuffle(pairs);
            var lines = ConnectInOrder(pairs, dice);
            if (lines.Count == pairs.Length) return lines;
        }

        static Vector2[] PositionsOf(IEnumerable<LiDot> pair) => [.. pair.Select(dot => dot.Node.Position2D)];
    }

    /// <summary>Connects one pair after another with a short line, until the lines leave no space for the next pair.</summary>
    static List<List<Vector2>> ConnectInOrder(Vector2[][] pairs, Dice dice)
    {
        var takenCells = pairs.SelectMany(pair => pair).ToHashSet();
        var lines = new List<List<Vector2>>();
        foreach (var pair in pairs)
        {
            if (FindLine(pair[0], pair[1], takenCells, dice) is not { } line) break;
            takenCells.UnionWith(line);
            lines.Add(line);
        }
        return lines;
    }

    /// <summary>Returns one of the shortest lines between two dots, or null if there is none.</summary>
    static List<Vector2>? FindLine(Vector2 start, Vector2 goal, HashSet<Vector2> takenCells, Dice dice)
    {
        Vector2[] sides = [.. Sides];
        // All lines that may still reach the goal. The first one consists only of the start.
        var lines = new Queue<List<Vector2>>();
        lines.Enqueue([start]);
        var reachedCells = new HashSet<Vector2> { start };
        while (lines.TryDequeue(out var line))
        {
            dice.Shuffle(sides);
            foreach (var side in sides)
            {
                var cell = line[^1] + side;
                if (cell == goal) return [.. line, cell];
                var isFree = IsOnBoard(cell) && !takenCells.Contains(cell);
                if (isFree && reachedCells.Add(cell)) lines.Enqueue([.. line, cell]);
            }
        }
        return null;
    }

    static bool IsOnBoard(Vector2 cell) => MathF.Abs(cell.X) <= 4 && MathF.Abs(cell.Y) <= 4;
}
