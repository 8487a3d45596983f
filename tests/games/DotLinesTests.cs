using Whale.LinePuzzles.DotLines;

namespace Whale.Tests.Games;

public class DotLinesTests
{
    readonly Play play = Play.Open(new DotLinesScene());

    IEnumerable<LiDot> Dots => play.World.FindAll<LiDot>();

    int Level => int.Parse(play.Texts.Single(text => text.StartsWith('第'))[1..^1]);

    (int Level, List<List<Vector2>> Paths) plan;

    internal GameTrial GameTrial => new(play.Tap("开始").Wait(0.5f), JoinTwo, () => Level);

    void JoinTwo(SimulatedChild child)
    {
        if (plan.Level != Level) plan = (Level, Solve());
        var route = plan.Paths.Find(path => Dots.Any(dot => dot.Node.Position2D == path[0] && !dot.connectedLine));
        if (route != null) child.Draw([.. route.Select(Spot)], search: 2);
    }

    /// <summary>The test solves each level by connecting the dots with lines that don't cross.</summary>
    [Fact]
    public void Every_level_can_be_won_and_the_first_follows_the_last()
    {
        play.Tap("开始").Wait(0.5f);
        for (var level = 1; level <= 11; level++)
        {
            Assert.Contains($"第{level}关", play.Texts);
            foreach (var path in Solve()) Draw(path);
            Assert.All(Dots, dot => Assert.True(dot.connectedLine));
            Assert.Contains(level < 11 ? "连好了！" : "全部过关！", play.Texts);
            play.Wait(2);
            Assert.DoesNotContain("连好了！", play.Texts);
        }
        Assert.Contains("第1关", play.Texts);
    }

    [Fact]
    public void A_line_neither_crosses_another_nor_jumps_over_it()
    {
        play.Tap("开始").Wait(0.5f);
        Draw([new(-2, -1), new(-3, -1), new(-3, 3), new(-1, 3), new(-1, -2), new(2, -2), new(2, -1)]);
        Assert.Equal(2, Dots.Count(dot => dot.connectedLine));

        Draw([new(-2, 2), new(0, 2)]);
        Assert.Equal(2, Dots.Count(dot => dot.connectedLine));
        Assert.Single(play.World.FindAll<LiLine>());
        Assert.Equal(new(-1, 2), play.World.FindNode("Crossing")?.Position2D);
    }

    [Fact]
    public void A_finger_that_stops_beside_a_dot_joins_it_and_a_tap_on_a_dot_removes_the_line()
    {
        play.Tap("开始").Wait(0.5f);
        Draw([new(-2.8f, -1.6f), new(0.8f, -1)]);
        Assert.Equal(2, Dots.Count(dot => dot.connectedLine));

        play.Tap(Spot(new(2.7f, -1)));
        Assert.Equal(2, Dots.Count(dot => dot.connectedLine));
        play.Tap(Spot(new(2.4f, -1)));
        Assert.DoesNotContain(Dots, dot => dot.connectedLine);

        Draw([new(-2, -1), new(1, 0)]);
        Assert.Equal(2, Dots.Count(dot => dot.connectedLine));
        play.Tap(Spot(new(2, -1)));

        Draw([new(-2, -1), new(0, -1)]);
        Assert.DoesNotContain(Dots, dot => dot.connectedLine);
        Assert.Empty(play.World.FindAll<LiLine>());
        play.Frames(4);
        Assert.Equal([new(-2, -1), new(2, -1)], Dots.Where(dot => dot.Node.EffectScale > 1.05f).Select(dot => dot.Node.Position2D));
    }

    [Fact]
    public void A_line_catches_up_with_a_finger_that_began_beside_the_dot_or_left_the_board()
    {
        play.Tap("开始").Wait(0.5f);
        Vector2[] besideTheDot = [new(-2.6f, -1), new(-3, -3), new(0, -3)];
        Vector2[] leavingTheBoard = [new(-2, -1), new(-6, -1), new(-6, -3), new(0, -3)];
        foreach (var path in (Vector2[][])[besideTheDot, leavingTheBoard])
        {
            play.Down(Spot(path[0]));
            foreach (var position in path.Skip(1)) play.MoveTo(Spot(position));
            var line = play.Get<LiLine>();
            Assert.Equal(path[^1], line.board.PositionOf(line.Cells[^1]));
            play.Up();
        }
    }

    [Fact]
    public void A_finger_that_goes_back_shortens_its_line()
    {
        play.Tap("开始").Wait(0.5f);
        Draw([new(-2, -1), new(-1, -1), new(-1, 1), new(0, 1), new(-1, 1), new(-1, -1), new(2, -1)]);
        Assert.Equal(2, Dots.Count(dot => dot.connectedLine));
        Assert.Equal(5, play.Get<LiLine>().Cells.Count);
    }

    [Fact]
    public void A_level_restarts_when_its_time_is_up()
    {
        play.Tap("开始").Wait(0.5f);
        foreach (var path in Solve()) Draw(path);
        play.Wait(2).Down(Spot(new(-2, 2))).MoveTo(Spot(new(0, 2))).Wait(182);
        Assert.Contains("时间到了", play.Texts);
        Assert.Empty(play.World.FindAll<LiLine>());
        play.Up().Tap("再试一次").Wait(0.5f);
        Assert.Contains("第2关", play.Texts);
        Assert.Equal(6, Dots.Count());
    }

    void Draw(IReadOnlyList<Vector2> path)
    {
        play.Down(Spot(path[0]));
        foreach (var position in path.Skip(1)) play.MoveTo(Spot(position));
        play.Up();
    }

    Vector2 Spot(Vector2 cell) => play.World.Pointer.WorldToScreen(new(cell, 0));

    Vector2[][] Pairs => [.. Dots.GroupBy(dot => dot.dotColor).Select(pair => pair.Select(dot => dot.Node.Position2D).ToArray())];

    List<List<Vector2>> Solve()
    {
        var (pairs, dice) = (Pairs, new Dice(1));
        while (true)
            if (Try(pairs, dice) is { } paths && paths.Count == pairs.Length) return paths;
    }

    static List<List<Vector2>> Try(Vector2[][] pairs, Dice dice)
    {
        var taken = pairs.SelectMany(pair => pair).ToHashSet();
        var paths = new List<List<Vector2>>();
        dice.Shuffle(pairs);
        foreach (var pair in pairs)
        {
            if (FindPath(pair[0], pair[1], taken, dice) is not { } path) break;
            taken.UnionWith(path);
            paths.Add(path);
        }
        return paths;
    }

    static List<Vector2>? FindPath(Vector2 from, Vector2 to, HashSet<Vector2> taken, Dice dice)
    {
        Vector2[] steps = [new(1, 0), new(-1, 0), new(0, 1), new(0, -1)];
        var paths = new Queue<List<Vector2>>([[from]]);
        var seen = new HashSet<Vector2> { from };
        while (paths.TryDequeue(out var path))
        {
            dice.Shuffle(steps);
            foreach (var next in steps.Select(step => path[^1] + step))
            {
                if (next == to) return [.. path, next];
                if (MathF.Max(MathF.Abs(next.X), MathF.Abs(next.Y)) <= 4 && !taken.Contains(next) && seen.Add(next)) paths.Enqueue([.. path, next]);
            }
        }
        return null;
    }
}
