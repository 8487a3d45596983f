using Whale.Runners.LaneCar;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class LaneCarTests
{
    readonly Play play = Play.Open(new LaneCarScene());

    /// <summary>Horizontal position to which the simulated child steers.</summary>
    float goalX;

    GlPlayerController Car => play.Get<GlPlayerController>();

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() =>
        new(play.Tap("开始").Wait(0.1f), Act: DriveWhereItIsFree) { IsOver = () => !Car.canControl, Seconds = 300 };

    [Fact]
    public void A_tap_moves_the_car_by_one_lane_and_holding_moves_it_to_the_edge()
    {
        play.Tap("开始").Wait(0.1f);
        play.Tap(Car.rightButton).Wait(0.7f); // The car starts in lane 2.
        Assert.Equal(GlRoadController.LaneX(3), Car.Node.Position2D.X, 0.05f);
        play.Down(Car.leftButton).Wait(1.9f).Up();
        Assert.InRange(Car.Node.Position2D.X, -4.5f, -4.2f);
    }

    [Fact]
    public void A_second_finger_is_ignored()
    {
        play.Tap("开始").Wait(0.1f);
        play.Touch(1, Car.leftButton).Touch(2, Car.rightButton);
        Assert.True(Car.leftButton.IsPressed);
        Assert.False(Car.rightButton.IsPressed);
    }

    [Fact]
    public void The_back_key_or_another_window_ends_a_drive()
    {
        AssertThatDriveEnds(() => play.Tap(Key.Escape));
        AssertThatDriveEnds(() =>
        {
            play.World.ReportFocus(false);
            play.World.ReportFocus(true);
        });

        void AssertThatDriveEnds(Action end)
        {
            play.Tap("开始").Wait(2.1f); // just over 10 m, at 5 m/s
            end();
            play.Wait(1);
            Assert.Contains("行驶距离: 10米\n金币: 0", play.Texts);
            play.Tap(Key.Escape).Frames(2);
        }
    }

    [Fact]
    public void Coins_on_the_road_are_counted()
    {
        const string coinLabel = "金币: ";
        play.Tap("开始");
        var child = new SimulatedChild(play);
        child.Play(30, () => DriveWhereItIsFree(child));
        play.Tap(Key.Escape).Wait(1);
        var result = play.Texts.First(text => text.Contains(coinLabel));
        var coins = int.Parse(result.Split(coinLabel)[1]);
        Assert.InRange(coins, 3, 60);
    }

    [Fact]
    public void A_child_who_looks_drives_for_minutes_and_blind_taps_soon_end_it()
    {
        var looking = MeanDuration(DriveWhereItIsFree);
        var blind = MeanDuration(child => child.TapBlindly());
        Assert.True(looking > 100 && blind < 20, $"A child who looks drove for {looking} s, and one who taps blindly {blind}.");
    }

    // The car follows the finger, and the middle of the screen is between two lanes.
    [Fact]
    public void A_car_between_two_lanes_soon_crashes() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "LaneCar", againstBlindPlayer: "the middle every 5 s");

    /// <summary>Plays several drives of at most 150 s each, and returns their mean duration in seconds.</summary>
    float MeanDuration(Action<SimulatedChild> act)
    {
        const int drives = 4;
        var totalSeconds = 0f;
        for (var drive = 1; drive <= drives; drive++)
        {
            var isFirst = play.Texts.Contains("开始");
            play.Tap(isFirst ? "开始" : "再开一次").Wait(0.1f);
            var child = new SimulatedChild(play, seed: drive);
            totalSeconds += child.Play(150, () => act(child), until: () => !Car.canControl);
            if (Car.canControl) play.Tap(Key.Escape);
            play.Wait(2);
        }
        return totalSeconds / drives;
    }

    /// <summary>If a car ahead is close, steers to a nearby position with more free road.</summary>
    void DriveWhereItIsFree(SimulatedChild child)
    {
        // The child's car is at y = -3.
        const float passedY = -5.5f;
        const float closeY = 1.5f;
        const float fingerY = -1;

        // Positions of the other cars by the time the child reacts. Those that have passed are no danger any more.
        var reactionOffset = new Vector2(0, -GlGameManager.scrollSpeed * child.Reaction);
        var futurePositions = play.Get<GlObstacleSpawner>().CarPositions.Select(car => car + reactionOffset);
        var cars = futurePositions.Where(car => car.Y > passedY).ToArray();
        var isCarClose = FreeRoadEnd(goalX) < closeY;
        if (isCarClose) goalX = BestPosition();
        child.Hold(play.World.Pointer.WorldToScreen(new(goalX, fingerY, 0)));

        // Returns the vertical position of the next car that is in the way, or of the end of the road.
        float FreeRoadEnd(float x)
        {
            const float endOfRoad = 9;
            return cars.Where(car => MathF.Abs(car.X - x) < 1.2f).Select(car => car.Y).Append(endOfRoad).Min();
        }

        // Prefers positions with a long free road that aren't far away.
        float BestPosition()
        {
            // From the left edge of the road, at -4.5, to the right edge, at 4.5.
            var positions = Enumerable.Range(-9, 19).Select(step => step * 0.5f);
            return positions.Where(CanReach).MaxBy(x => FreeRoadEnd(x) - MathF.Abs(x - goalX) * 0.4f);
        }

        // Whether no car beside the child's own is on the way to this position.
        bool CanReach(float x) => !cars.Any(car => IsBeside(car) && IsBetween(car.X, goalX, x));

        // Whether a car is beside the child's own car, which is at the goal of its last move.
        bool IsBeside(Vector2 car)
        {
            // A car that isn't ahead is beside the child's own one, because those farther behind aren't in the list.
            var isAhead = car.Y >= -1;
            return !isAhead && MathF.Abs(car.X - goalX) > 1;
        }

        static bool IsBetween(float x, float from, float to) => x > MathF.Min(from, to) && x < MathF.Max(from, to);
    }
}
