using Whale.TapGames.Snake;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class SnakeTests
{
    /// <summary>Seconds after which a round is stopped, even if the snake hasn't hit anything.</summary>
    const float LongestRound = 600;

    readonly Play play = Play.Open(new SnakeScene()).Tap("开始");

    SnSnake Snake => play.Get<SnSnake>();
    SnFood Food => play.Get<SnFood>();
    int Score => int.Parse(play.Get<SnGameManager>().scoreText.Text);

    [Fact]
    public void A_child_who_points_at_the_fruit_eats_far_more_than_blind_taps()
    {
        var pointing = new List<int>();
        var guessing = new List<int>();
        // Some rounds end early by bad luck, so it takes many rounds to compare the two.
        for (var round = 0; round < 12; round++)
        {
            pointing.Add(PlayRound(PointAtFruit));
            guessing.Add(PlayRound(child => child.TapBlindly()));
        }
        Assert.InRange(pointing.Average(), 15, 100);
        Assert.InRange(guessing.Average(), 0, pointing.Average() / 3);
    }

    /// <summary>Plays a round, returns the score and starts the next round.</summary>
    int PlayRound(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(LongestRound, () => act(child), until: () => !Snake.IsEnabled);
        var score = Score;
        if (Snake.IsEnabled) play.Tap(Key.Escape).Tap("开始"); // The time is up, but no result page has opened.
        else play.Wait(2).Tap("再试一次");
        return score;
    }

    [Fact]
    public void Touching_the_screen_anywhere_doesnt_win() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "Snake", againstBlindPlayer: "a finger that jumps anywhere every 1 s");

    [Fact]
    public void An_unsteered_snake_finds_no_fruit()
    {
        var fruit = Food.Cell;
        play.Wait(30);
        Assert.Equal(fruit, Food.Cell);
        Assert.Equal(0, Score);
        Assert.True(Snake.IsEnabled);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_snake_only_hits_a_stone_if_the_player_steers_into_it(bool isSteering)
    {
        var cellAhead = Snake.Cells[0] + new Cell(2, 0);
        play.Get<SnObstacleManager>().Lay(cellAhead);
        play.Hold(Key.Right, isHeld: isSteering);
        play.Wait(isSteering ? 1 : 30);
        var hasFainted = !Snake.IsEnabled;
        Assert.Equal(isSteering, hasFainted);
    }

    [Fact]
    public void The_snake_goes_around_a_stone_right_behind_the_finger()
    {
        RemoveStones();
        Snake.obstacles.Lay(new(5, 0));
        var finger = Snake.Head.Position2D + new Vector2(3.5f, 0);
        play.Down(play.World.Viewport.WorldToScreen(new(finger, 0))).Wait(5);
        Assert.True(Snake.IsEnabled);
    }

    [Fact]
    public void A_short_tap_leads_the_snake_to_the_fruit()
    {
        play.Tap(Food).Until(() => Score == 1);
        Assert.InRange(play.World.Time.Now, 0, 10);
    }

    [Fact]
    public void After_thirty_fruits_a_short_snake_starts_among_more_stones()
    {
        var stones = play.Get<SnObstacleManager>();
        Assert.Equal(2, stones.Cells.Count);

        play.Until(() => Score >= 30, act: LeadToFruit);
        Assert.Equal(3, Snake.Cells.Count);
        Assert.Equal(4, stones.Cells.Count);
        Assert.Contains("Level 2", play.Texts); // a banner that disappears after a moment
        Assert.Contains("Level: 2", play.Texts); // the counter in the corner

        void LeadToFruit()
        {
            play.Tap(Food);
            if (!Snake.IsEnabled) play.Wait(2).Tap("再试一次");
        }
    }

    [Fact]
    public void A_key_that_is_still_held_in_a_new_level_leads_into_no_stone()
    {
        const float secondsToSeeStones = 1.2f;
        const int levelsWithMoreStones = 5;
        play.Get<SnGameManager>().scoreToNextLevel = 1;
        for (var i = 0; i < levelsWithMoreStones; i++)
        {
            var scoreOfNextLevel = Score + 1;
            play.Until(() => Score == scoreOfNextLevel, act: () => play.Tap(Food));
            play.Hold(Key.Up, isHeld: true);
            play.Wait(secondsToSeeStones);
            Assert.Equal(new Cell(0, 0), Snake.Cells[0]);

            play.Wait(3); // The snake crosses the whole board.
            Assert.True(Snake.IsEnabled);
            play.Hold(Key.Up, isHeld: false);
        }
    }

    [Fact]
    public void The_snake_never_reverses()
    {
        RemoveStones();
        play.Hold(Key.Left, isHeld: true);
        play.Wait(1);
        // The snake has made about four steps to the right, in its first direction.
        var head = Snake.Cells[0];
        Assert.Equal(0, head.Y);
        Assert.InRange(head.X, 3, 5);
    }

    [Fact]
    public void Beyond_an_edge_the_snake_reappears_at_the_opposite_one()
    {
        RemoveStones();
        play.Hold(Key.Up, isHeld: true);
        play.Wait(1.5f);
        // After four steps up, the snake has reached the upper edge, and continues from the lower one.
        Assert.InRange(Snake.Cells[0].Y, -4, -2);
    }

    [Theory]
    [InlineData(60, 0.25f)]
    [InlineData(59.95, 0.25f)]
    [InlineData(143.98, 0.25f)]
    [InlineData(60, 0.225f)] // 13.5 frames
    public void The_snake_moves_evenly_from_step_to_step(double refreshRate, float stepSeconds)
    {
        RemoveStones();
        Snake.ResetSnake(stepSeconds);
        while (Snake.Cells[0].X == 0) play.Frame(1 / refreshRate); // until the first step begins

        var usualDistance = 1 / (stepSeconds * refreshRate);
        for (var frame = 0; frame < refreshRate; frame++)
        {
            var previousX = Snake.Head.Position2D.X;
            play.Frame(1 / refreshRate);
            var distance = Snake.Head.Position2D.X - previousX;
            Assert.InRange(distance / usualDistance, 0.9, 1.1);
        }
    }

    void RemoveStones() => Snake.obstacles.GenerateObstacles(level: 0);

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: PointAtFruit, Score: () => Score)
    {
        IsOver = () => !Snake.IsEnabled,
        Seconds = 300,
    };

    void PointAtFruit(SimulatedChild child) => child.Hold(Food);
}
