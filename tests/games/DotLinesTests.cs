using Whale.LinePuzzles.DotLines;

namespace Whale.Tests.Games;

public class DotLinesTests
{
    const int LevelCount = 11;

    /// <summary>After this time, a removed line has disappeared.</summary>
    const float FadeSeconds = 0.4f;

    // The dots of the first level. Positions are in cells, and the middle of the board is (0, 0).
    static readonly Vector2 LeftRedDot = new(-2, 2);
    static readonly Vector2 RightRedDot = new(0, 2);
    static readonly Vector2 LeftBlueDot = new(-2, -1);
    static readonly Vector2 RightBlueDot = new(2, -1);

    readonly Play play = Play.Open(new DotLinesScene()).Tap("开始").Wait(0.5f);
    readonly DotLinesPlayer player;

    public DotLinesTests() => player = new(play);

    IEnumerable<LiDot> Dots => play.World.FindAll<LiDot>();
    int ConnectedDots => Dots.Count(dot => dot.IsConnected);

    /// <summary>Position of the cross that shows what blocks a line, or null if there is none.</summary>
    Vector2? CrossPosition => play.World.FindNode("Crossing")?.Position2D;

    [Fact]
    public void Every_level_can_be_won_and_the_first_follows_the_last()
    {
        for (var level = 1; level <= LevelCount; level++)
        {
            Assert.Contains($"第{level}关", play.Texts);
            foreach (var line in player.Solve()) Draw(line);
            Assert.All(Dots, dot => Assert.True(dot.IsConnected));
            var praise = level < LevelCount ? "连好了！" : "全部过关！";
            Assert.Contains(praise, play.Texts);
            play.Wait(2);
            Assert.DoesNotContain("连好了！", play.Texts);
        }
        Assert.Contains("第1关", play.Texts);
    }

    [Fact]
    public void A_line_neither_crosses_another_nor_jumps_over_it()
    {
        DrawBlueLineBetweenTheRedDots();
        Draw([LeftRedDot, RightRedDot]);
        Assert.Equal(2, ConnectedDots); // only the blue ones
        Assert.Equal(new(-1, 2), CrossPosition);
        play.Wait(FadeSeconds);
        Assert.Single(play.World.FindAll<LiLine>());
    }

    [Fact]
    public void A_cross_shows_what_blocks_a_line_even_close_to_its_first_dot()
    {
        DrawBlueLineBetweenTheRedDots();
        // The blue line goes down in the column at -1. The finger only just enters this column.
        const float edgeOfColumn = -1.3f;
        Draw([LeftRedDot, new(edgeOfColumn, 2)]);
        Assert.Equal(new(-1, 2), CrossPosition);

        play.Wait(2);
        Assert.Null(CrossPosition);
        // One row higher, the blue line is in the way too.
        var aboveDot = LeftRedDot + new Vector2(0, 1);
        Draw([LeftRedDot, aboveDot, new(edgeOfColumn, 3)]);
        Assert.Equal(new(-1, 3), CrossPosition);
    }

    [Fact]
    public void A_finger_that_begins_and_stops_beside_the_dots_joins_them()
    {
        var besideLeftDot = LeftBlueDot + new Vector2(-0.8f, -0.6f);
        var besideRightDot = RightBlueDot + new Vector2(-1.2f, 0);
        Draw([besideLeftDot, besideRightDot]);
        Assert.Equal(2, ConnectedDots);
    }

    [Fact]
    public void A_finger_that_stops_in_the_row_above_a_dot_joins_it()
    {
        var diagonallyAboveRightDot = RightBlueDot + new Vector2(-1, 1);
        Draw([LeftBlueDot, diagonallyAboveRightDot]);
        Assert.Equal(2, ConnectedDots);
    }

    [Fact]
    public void Only_a_tap_on_a_dot_removes_its_line()
    {
        Draw([LeftBlueDot, RightBlueDot]);
        var outsideRightDot = RightBlueDot + new Vector2(0.7f, 0);
        play.Tap(player.ScreenPositionOf(outsideRightDot));
        Assert.Equal(2, ConnectedDots);

        var edgeOfRightDot = RightBlueDot + new Vector2(0.4f, 0);
        // At first, this has no effect, because the child can't have seen the new line yet.
        play.Tap(player.ScreenPositionOf(edgeOfRightDot));
        Assert.Equal(2, ConnectedDots);

        play.Wait(Game.UsualReaction).Tap(player.ScreenPositionOf(edgeOfRightDot));
        Assert.Equal(0, ConnectedDots);
    }

    [Fact]
    public void An_unfinished_line_disappears_and_its_two_dots_pulse()
    {
        var farFromRightDot = RightBlueDot - new Vector2(2, 0);
        Draw([LeftBlueDot, farFromRightDot]);
        Assert.Equal(0, ConnectedDots);

        play.Frames(4);
        var pulsingDots = Dots.Where(dot => dot.Node.EffectScale > 1.05f);
        Assert.Equal([LeftBlueDot, RightBlueDot], pulsingDots.Select(dot => dot.Node.Position2D));

        play.Wait(FadeSeconds);
        Assert.Empty(play.World.FindAll<LiLine>());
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
            play.Up().Wait(FadeSeconds);
        }
    }

    [Fact]
    public void A_finger_that_goes_back_shortens_its_line()
    {
        Vector2[] detour = [new(-1, -1), new(-1, 1), new(0, 1), new(-1, 1), new(-1, -1)];
        Draw([LeftBlueDot, .. detour, RightBlueDot]);
        Assert.Equal(2, ConnectedDots);
        var straightLength = (int)(RightBlueDot.X - LeftBlueDot.X) + 1; // in cells, with those of both dots
        Assert.Equal(straightLength, play.Get<LiLine>().Cells.Count);
    }

    [Fact]
    public void A_level_restarts_when_its_time_is_up()
    {
        const float secondsPerLevel = 180;
        foreach (var line in player.Solve()) Draw(line);
        play.Wait(2); // until the second level has begun

        // The time runs out while the child is drawing a line. The left red dot is at the same position as in the first level.
        MoveFinger([LeftRedDot, LeftRedDot + new Vector2(2, 0)]);
        play.Wait(secondsPerLevel + 2);
        Assert.Contains("时间到了", play.Texts);
        Assert.Empty(play.World.FindAll<LiLine>());

        play.Up().Tap("再试一次").Wait(0.5f);
        Assert.Contains("第2关", play.Texts);
        Assert.Equal(6, Dots.Count()); // as many as the second level begins with
    }

    /// <summary>Connects the blue dots with a line that goes around the left red dot, and then down between the two red dots.</summary>
    void DrawBlueLineBetweenTheRedDots()
    {
        Vector2[] upOnTheLeft = [new(-3, -1), new(-3, 4)];
        Vector2[] downBetweenTheRedDots = [new(-1, 4), new(-1, -2)];
        var belowRightBlueDot = RightBlueDot - new Vector2(0, 1);
        Draw([LeftBlueDot, .. upOnTheLeft, .. downBetweenTheRedDots, belowRightBlueDot, RightBlueDot]);
        Assert.Equal(2, ConnectedDots);
    }

    /// <summary>Draws a line through these positions and lifts the finger.</summary>
    void Draw(IReadOnlyList<Vector2> positions)
    {
        MoveFinger(positions);
        play.Up();
    }

    void MoveFinger(IReadOnlyList<Vector2> positions)
    {
        play.Down(player.ScreenPositionOf(positions[0]));
        foreach (var position in positions.Skip(1)) play.MoveTo(player.ScreenPositionOf(position));
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: player.ConnectNextDots, Score: () => player.Level);
}
