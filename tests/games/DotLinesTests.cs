using Whale.LinePuzzles.DotLines;

namespace Whale.Tests.Games;

public class DotLinesTests
{
    const int LevelCount = 11;

    // The dots of the first level. Positions are in cells, and the middle of the board is (0, 0).
    static readonly Vector2 LeftRedDot = new(-2, 2);
    static readonly Vector2 RightRedDot = new(0, 2);
    static readonly Vector2 LeftBlueDot = new(-2, -1);
    static readonly Vector2 RightBlueDot = new(2, -1);

    static readonly Vector2[] Sides = [new(1, 0), new(-1, 0), new(0, 1), new(0, -1)];

    readonly Play play = Play.Open(new DotLinesScene()).Tap("开始").Wait(0.5f);

    /// <summary>Lines that solve the level in <see cref="plannedLevel"/>.</summary>
    List<List<Vector2>> plannedLines = [];

    int plannedLevel;

    IEnumerable<LiDot> Dots => play.World.FindAll<LiDot>();
    int ConnectedDots => Dots.Count(dot => dot.IsConnected);
    int Level => int.Parse(play.Texts.Single(text => text.StartsWith('第'))[1..^1]);

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: ConnectNextDots, Score: () => Level);

    void ConnectNextDots(SimulatedChild child)
    {
        if (plannedLevel != Level)
        {
            plannedLevel = Level;
            plannedLines = Solve();
        }
        var nextLine = plannedLines.Find(line => Dots.Any(dot => dot.Node.Position2D == line[0] && !dot.IsConnected));
        if (nextLine == null) return;
        // Before they draw, the child searches for the two dots. This takes twice their reaction time.
        child.Draw([.. nextLine.Select(ScreenPositionOf)], reactionTimesToSearch: 2);
    }

    /// <summary>The test solves each level by connecting the dots with lines that don't cross.</summary>
    [Fact]
    public void Every_level_can_be_won_and_the_first_follows_the_last()
    {
        for (var level = 1; level <= LevelCount; level++)
        {
            Assert.Contains($"第{level}关", play.Texts);
            foreach (var line in Solve()) Draw(line);
            Assert.All(Dots, dot => Assert.True(dot.IsConnected));
            Assert.Contains(level < LevelCount ? "连好了！" : "全部过关！", play.Texts);
            play.Wait(2);
            Assert.DoesNotContain("连好了！", play.Texts);
        }
        Assert.Contains("第1关", play.Texts);
    }

    [Fact]
    public void A_line_neither_crosses_another_nor_jumps_over_it()
    {
        Vector2[] upOnTheLeft = [new(-3, -1), new(-3, 3)];
        Vector2[] downBetweenTheRedDots = [new(-1, 3), new(-1, -2)];
        var belowRightBlueDot = RightBlueDot - new Vector2(0, 1);
        Draw([LeftBlueDot, .. upOnTheLeft, .. downBetweenTheRedDots, belowRightBlueDot, RightBlueDot]);
        Assert.Equal(2, ConnectedDots);

        Draw([LeftRedDot, RightRedDot]);
        Assert.Equal(2, ConnectedDots);
        Assert.Single(play.World.FindAll<LiLine>());
        var crossPosition = play.World.FindNode("Crossing")?.Position2D;
        Assert.Equal(new(-1, 2), crossPosition);
    }

    [Fact]
    public void A_finger_that_stops_beside_a_dot_joins_it_and_a_tap_on_a_dot_removes_the_line()
    {
        var besideLeftDot = LeftBlueDot + new Vector2(-0.8f, -0.6f);
        var besideRightDot = RightBlueDot + new Vector2(-1.2f, 0);
        Draw([besideLeftDot, besideRightDot]);
        Assert.Equal(2, ConnectedDots);

        var outsideRightDot = RightBlueDot + new Vector2(0.7f, 0);
        play.Tap(ScreenPositionOf(outsideRightDot));
        Assert.Equal(2, ConnectedDots);
        var edgeOfRightDot = RightBlueDot + new Vector2(0.4f, 0);
        play.Tap(ScreenPositionOf(edgeOfRightDot));
        Assert.Equal(0, ConnectedDots);

        // The finger may also stop in the row above the dot.
        Draw([LeftBlueDot, RightBlueDot + new Vector2(-1, 1)]);
        Assert.Equal(2, ConnectedDots);
    }

    [Fact]
    public void An_unfinished_line_disappears_and_its_two_dots_pulse()
    {
        var farFromRightDot = RightBlueDot - new Vector2(2, 0);
        Draw([LeftBlueDot, farFromRightDot]);
        Assert.Equal(0, ConnectedDots);
        Assert.Empty(play.World.FindAll<LiLine>());

        play.Frames(4);
        var pulsingDots = Dots.Where(dot => dot.Node.EffectScale > 1.05f);
        Assert.Equal([LeftBlueDot, RightBlueDot], pulsingDots.Select(dot => dot.Node.Position2D));
    }

    [Fact]
    public void A_line_catches_up_with_a_finger_that_began_beside_the_dot_or_left_the_board()
    {
        Vector2[] fromBesideTheDot = [new(-2.6f, -1), new(-3, -3), new(0, -3)];
        Vector2[] outsideTheBoard = [LeftBlueDot, new(-6, -1), new(-6, -3), new(0, -3)];
        Vector2[][] paths = [fromBesideTheDot, outsideTheBoard];
        foreach (var path in paths)
        {
            MoveFinger(path);
            var line = play.Get<LiLine>();
            var lineEnd = line.board.PositionOf(line.Cells[^1]);
            Assert.Equal(path[^1], lineEnd);
            play.Up();
        }
    }

    [Fact]
    public void A_finger_that_goes_back_shortens_its_line()
    {
        Vector2[] detour = [new(-1, -1), new(-1, 1), new(0, 1), new(-1, 1), new(-1, -1)];
        Draw([LeftBlueDot, .. detour, RightBlueDot]);
        Assert.Equal(2, ConnectedDots);
        var straightLength = (int)(RightBlueDot.X - LeftBlueDot.X) + 1;
        Assert.Equal(straightLength, play.Get<LiLine>().Cells.Count);
    }

    [Fact]
    public void A_level_restarts_when_its_time_is_up()
    {
        const float secondsPerLevel = 180;
        foreach (var line in Solve()) Draw(line);
        play.Wait(2);

        // The time of the second level runs out while the child is drawing a line. It starts at the left red dot, which is at the same
        // position as in the first level.
        MoveFinger([LeftRedDot, LeftRedDot + new Vector2(2, 0)]);
        play.Wait(secondsPerLevel + 2);
        Assert.Contains("时间到了", play.Texts);
        Assert.Empty(play.World.FindAll<LiLine>());

        play.Up().Tap("再试一次").Wait(0.5f);
        Assert.Contains("第2关", play.Texts);
        Assert.Equal(6, Dots.Count());
    }

    /// <summary>Draws a line through these positions and lifts the finger.</summary>
    void Draw(IReadOnlyList<Vector2> positions)
    {
        MoveFinger(positions);
        play.Up();
    }

    void MoveFinger(IReadOnlyList<Vector2> positions)
    {
        play.Down(ScreenPositionOf(positions[0]));
        foreach (var position in positions.Skip(1)) play.MoveTo(ScreenPositionOf(position));
    }

    Vector2 ScreenPositionOf(Vector2 position) => play.World.Pointer.WorldToScreen(new(position, 0));

    // ---- Solving a level ----

    /// <summary>Returns a line for each pair of dots. No two lines cross.</summary>
    List<List<Vector2>> Solve()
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
                if (IsOnBoard(cell) && !takenCells.Contains(cell) && reachedCells.Add(cell)) lines.Enqueue([.. line, cell]);
            }
        }
        return null;
    }

    static bool IsOnBoard(Vector2 cell) => MathF.Abs(cell.X) <= 4 && MathF.Abs(cell.Y) <= 4;
}
