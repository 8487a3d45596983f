using Whale.Shooters.Crosshair;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class CrosshairTests
{
    const float RoundSeconds = 90;

    readonly Play play = Play.Open(new CrosshairScene());
    readonly CrosshairPlayer player;

    public CrosshairTests() => player = new(play);

    int Score => play.Get<PsScoreManager>().currentScore;
    PsCrosshair Crosshair => play.Get<PsCrosshair>();
    List<PsPlane> Planes => play.World.FindAll<PsPlane>();

    [Fact]
    public void A_child_who_aims_ahead_hits_much_more_often_than_blind_taps()
    {
        const int roundCount = 5;
        play.Tap("开始");
        var aimingTotal = 0;
        var guessingTotal = 0;
        for (var round = 1; round <= roundCount; round++)
        {
            aimingTotal += PlayRound(player.ShootAhead);
            guessingTotal += PlayRound(child => child.TapBlindly());
        }
        var aiming = aimingTotal / (float)roundCount;
        var guessing = guessingTotal / (float)roundCount;
        Assert.InRange(aiming, 300, 1200);
        Assert.InRange(guessing, 0, aiming * 0.6f);
    }

    /// <summary>Plays a round, begins the next one, and returns the score.</summary>
    /// <param name="act">Chooses the child's next action.</param>
    int PlayRound(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(RoundSeconds, () => act(child));
        var score = Score;
        play.Tap(Key.Escape).Wait(0.5f).Tap("开始");
        Assert.Equal(0, Score);
        return score;
    }

    [Fact]
    public void Swiping_up_and_down_without_looking_scores_less() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "Crosshair", againstBlindPlayer: "swipes up and down");

    [Fact]
    public void A_shot_goes_where_the_finger_was_lifted()
    {
        play.Tap("开始").Wait(4);
        var plane = Planes[0];
        play.Tap(plane).Wait(0.5f);
        Assert.False(plane); // destroyed
        Assert.Equal(plane.scoreValue, Score);
    }

    [Fact]
    public void A_tap_during_the_pause_after_a_miss_fires_no_shot_later()
    {
        const float pauseAfterMiss = 0.5f;
        play.Tap("开始").Tap(Screen.Size / 2); // There is no plane yet.
        play.Until(() => play.Get<Game>().IsCoolingDown);
        play.Tap(Screen.Size / 2).Wait(pauseAfterMiss + 0.1f);
        Assert.False(play.Get<Game>().IsCoolingDown); // A second shot would have missed, too.
    }

    [Fact]
    public void A_press_that_another_window_interrupts_is_no_shot()
    {
        play.Tap("开始").Down(Screen.Size / 2).Wait(0.5f);
        play.World.ReportFocus(false);
        play.Wait(0.1f);
        Assert.False(play.Get<Game>().IsCoolingDown); // A shot would have missed, because there is no plane yet.
    }

    [Fact]
    public void The_crosshair_never_leaves_the_screen()
    {
        play.Tap("开始").Wait(4);
        var outsideScreen = new Vector2(5000, 3000);
        play.Down(Screen.Size / 2);
        play.MoveTo(outsideScreen).Wait(1);
        play.Up();
        const float distanceFromEdge = 0.5f;
        var windowCorner = VisibleArea.Window(play.World).Max;
        Assert.Equal(windowCorner.X - distanceFromEdge, Crosshair.Node.Position2D.X, 0.1f);
        Assert.Equal(windowCorner.Y - distanceFromEdge, Crosshair.Node.Position2D.Y, 0.1f);
    }

    [Fact]
    public void Planes_appear_only_during_a_round()
    {
        play.Wait(3);
        Assert.Empty(Planes);

        play.Tap("开始").Wait(4);
        Assert.NotEmpty(Planes);

        play.Tap(Key.Escape).Wait(3);
        Assert.Empty(Planes);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: player.ShootAhead, Score: () => Score)
    {
        // A blind player who knows where all objects are would play as well as the child, because the only task is to hit moving planes.
        ExcludesPlayersWhoKnowObjects = true,
    };
}
