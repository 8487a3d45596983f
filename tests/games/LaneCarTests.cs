using Whale.Runners.LaneCar;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class LaneCarTests
{
    readonly Play play = Play.Open(new LaneCarScene()).Tap("开始").Wait(0.1f);

    GlPlayerController Car => play.Get<GlPlayerController>();

    [Fact]
    public void A_tap_moves_the_car_by_one_lane_and_holding_moves_it_to_the_edge()
    {
        const float longTapSeconds = 0.6f; // A young child's tap can last this long.
        play.Down(Car.rightButton).Wait(longTapSeconds).Up().Wait(0.7f); // The car starts in lane 2.
        Assert.Equal(GlRoadController.LaneX(3), Car.Node.Position2D.X, tolerance: 0.05f);

        play.Down(Car.leftButton).Wait(1.9f).Up();
        Assert.InRange(Car.Node.Position2D.X, -4.5f, -4.2f); // The car can't get beyond -4.5.
    }

    [Fact]
    public void A_second_finger_is_ignored()
    {
        play.Touch(1, Car.leftButton);
        play.Touch(2, Car.rightButton);
        Assert.True(Car.leftButton.IsHeld);
        Assert.False(Car.rightButton.IsHeld);
    }

    [Fact]
    public void The_back_key_ends_a_drive()
    {
        DriveTenMetres();
        play.Tap(Key.Escape);
        AssertResultIsShown();
    }

    [Fact]
    public void Switching_to_another_window_ends_a_drive()
    {
        DriveTenMetres();
        play.World.ReportFocus(false);
        play.World.ReportFocus(true);
        AssertResultIsShown();
    }

    void DriveTenMetres() => play.Wait(2); // The car drives 5 m per second.

    void AssertResultIsShown()
    {
        play.Wait(1);
        Assert.Contains("行驶距离: 10米\n金币: 0", play.Texts);
    }

    [Fact]
    public void Coins_on_the_road_are_counted()
    {
        const string coinLabel = "金币: ";
        var player = new LaneCarPlayer(play);
        var child = new SimulatedChild(play);
        child.Play(30, () => player.DriveWhereItIsFree(child));
        play.Tap(Key.Escape).Wait(1);

        var result = play.Texts.First(text => text.Contains(coinLabel));
        var coins = int.Parse(result.Split(coinLabel)[1]);
        Assert.InRange(coins, 3, 60);
    }

    [Fact]
    public void A_child_who_looks_drives_for_minutes_and_blind_taps_soon_end_it()
    {
        var looking = MeanDuration(new LaneCarPlayer(play).DriveWhereItIsFree);
        var blind = MeanDuration(child => child.TapBlindly());
        Assert.True(looking > 100);
        Assert.True(blind < 20);
    }

    /// <summary>Plays several drives of at most 150 s each, and returns their mean duration in seconds.</summary>
    float MeanDuration(Action<SimulatedChild> act)
    {
        const int drives = 4;
        var totalSeconds = 0f;
        for (var drive = 1; drive <= drives; drive++)
        {
            var child = new SimulatedChild(play, seed: drive);
            totalSeconds += child.Play(150, () => act(child), until: () => !Car.canControl);
            if (Car.canControl) play.Tap(Key.Escape); // The car hasn't crashed.
            play.Wait(2);
            play.Tap("再开一次").Wait(0.1f);
        }
        return totalSeconds / drives;
    }

    // This blind player taps the middle of the screen, which steers the car between two lanes.
    [Fact]
    public void A_child_drives_much_longer_than_a_car_between_two_lanes() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "LaneCar", againstBlindPlayer: "the middle every 5 s");

    [Fact]
    public void A_child_who_follows_the_guide_hand_has_enough_time_to_avoid_a_car()
    {
        const int drives = 20;
        var crashes = Enumerable.Range(0, drives).Count(CrashesWhileGuided);
        Assert.InRange(crashes, 0, 2);
    }

    /// <summary>Lets a child follow the guide hand, and returns whether the drive ends while the hand points the way.</summary>
    static bool CrashesWhileGuided(int seed)
    {
        const float secondsToFollow = 60;
        const float maxSecondsSinceHand = 0.5f; // The hand may disappear shortly before the crash.
        var trial = Play.WithSeed(seed, () => GameTrial.Open("LaneCar"));
        var world = trial.Play.World;
        var lastGuidedTime = double.NegativeInfinity;
        var watchedTrial = trial with { IsOver = WatchHandAndCheckEnd };
        new HandFollower(watchedTrial, playsAlone: false).Play(secondsToFollow);
        return trial.IsOver!() && world.Time.Now - lastGuidedTime < maxSecondsSinceHand;

        bool WatchHandAndCheckEnd()
        {
            if (trial.Play.Get<GlGameManager>().IsGuided) lastGuidedTime = world.Time.Now;
            return trial.IsOver!();
        }
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: new LaneCarPlayer(play).DriveWhereItIsFree)
    {
        IsOver = () => !Car.canControl,
        Seconds = 300,
    };
}
