using Whale.Shooters.Crosshair;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class CrosshairTests
{
    const float RoundSeconds = 90;

    readonly Play play = Play.Open(new CrosshairScene());

    /// <summary>Random aiming errors of the simulated child.</summary>
    readonly Dice aimingErrors = new(1);

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: ShootAhead, Score: () => Score)
    {
        // These players don't look, but are told where all objects are. They would play as well as the child, because the only task is to
        // hit moving planes.
        ExcludesPlayersWhoKnowObjects = true,
    };

    int Score => play.Get<PsScoreManager>().currentScore;
    PsCrosshair Crosshair => play.Get<PsCrosshair>();
    List<PsPlane> Planes => play.World.FindAll<PsPlane>();

    [Fact]
    public void A_child_who_aims_ahead_hits_much_more_often_than_blind_taps()
    {
        const int roundCount = 5;
        // Planes appear only during a round.
        play.Wait(3);
        Assert.Empty(Planes);

        play.Tap("开始");
        var aimingTotal = 0;
        var guessingTotal = 0;
        for (var round = 1; round <= roundCount; round++)
        {
            aimingTotal += PlayRound(ShootAhead);
            guessingTotal += PlayRound(child => child.TapBlindly());
        }
        var aiming = aimingTotal / (float)roundCount;
        var guessing = guessingTotal / (float)roundCount;
        Assert.InRange(aiming, 300, 1200);
        Assert.InRange(guessing, 0, aiming * 0.6f);
        BlindPlayerList.PlayAndAssertChildWins(game: "Crosshair", againstBlindPlayer: "swipes up and down");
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
    public void A_shot_goes_where_the_finger_was_lifted_and_never_beyond_the_screen()
    {
        play.Tap("开始").Wait(4);
        var plane = Planes[0];
        play.Tap(plane).Wait(0.5f);
        Assert.False(plane); // destroyed
        Assert.Equal(plane.scoreValue, Score);

        var outsideScreen = new Vector2(5000, 3000);
        play.Down(Screen.Size / 2).MoveTo(outsideScreen).Wait(1).Up();
        // The window shows 17.8 x 10 units, and the crosshair stays 0.5 units away from its edges.
        Assert.InRange(Crosshair.Node.Position2D.X, 8.3f, 8.5f);
        Assert.InRange(Crosshair.Node.Position2D.Y, 4.4f, 4.6f);

        play.Tap(Key.Escape).Wait(3);
        Assert.Empty(Planes);
    }

    void ShootAhead(SimulatedChild child)
    {
        if (play.Get<PsGameManager>().IsCoolingDown) return;
        child.Tap(PositionAhead(child.Reaction));
    }

    /// <summary>
    /// Returns roughly where the slowest plane near the centre will be when the shot arrives, as a screen position. If there is none,
    /// returns a position at which a plane may pass.
    /// </summary>
    Vector2 PositionAhead(float reactionSeconds)
    {
        const float shotSeconds = 0.35f; // from the touch until the crosshair has arrived
        var planesNearCenter = Planes.Where(plane => MathF.Abs(plane.Node.Position2D.X) < 9);
        var slowestPlane = planesNearCenter.MinBy(plane => plane.speed);
        if (!slowestPlane) return new(1200, 200);

        var direction = slowestPlane.moveLeftToRight ? 1 : -1;
        var distanceAhead = slowestPlane.speed * (reactionSeconds + shotSeconds);
        var aimingError = new Vector2(aimingErrors.Normal(0.5f), aimingErrors.Normal(0.5f));
        var position = slowestPlane.Node.Position2D + new Vector2(direction * distanceAhead, 0) + aimingError;
        return play.World.Pointer.WorldToScreen(new Vector3(position, 0));
    }
}
