using Whale.Shooters.Crosshair;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class CrosshairTests
{
    readonly Play play = Play.Open(new CrosshairScene());
    readonly Dice hand = new(1);

    int Score => play.Get<PsScoreManager>().currentScore;
    PsCrosshair Crosshair => play.Get<PsCrosshair>();
    List<PsPlane> Planes => play.World.FindAll<PsPlane>();

    internal GameTrial GameTrial => new(play.Tap("开始"), ShootAhead, () => Score) { IsChase = true };

    [Fact]
    public void A_child_who_aims_ahead_hits_much_more_often_than_blind_taps()
    {
        play.Wait(3);
        Assert.Empty(Planes);
        play.Tap("开始");
        var (aiming, guessing) = (0f, 0f);
        for (var round = 1; round <= 5; round++)
        {
            aiming += PlayRound(ShootAhead) / 5f;
            guessing += PlayRound(child => child.TapBlindly()) / 5f;
        }
        Assert.InRange(aiming, 300, 1200);
        Assert.InRange(guessing, 0, aiming * 0.6f);
        Assert.True(BlindPlayerList.IsBeaten("swipes up and down", "Crosshair"));
    }

    [Fact]
    public void A_shot_goes_where_the_finger_was_lifted_and_never_beyond_the_screen()
    {
        play.Tap("开始").Wait(4);
        var plane = Planes[0];
        play.Tap(plane).Wait(0.5f);
        Assert.False(plane);
        Assert.Equal(plane.scoreValue, Score);

        play.Down(Screen.Size / 2).MoveTo(new Vector2(5000, 3000)).Wait(1).Up();
        Assert.InRange(Crosshair.Node.Position2D.X, 8.3f, 8.5f);
        Assert.InRange(Crosshair.Node.Position2D.Y, 4.4f, 4.6f);
        play.Tap(Key.Escape).Wait(3);
        Assert.Empty(Planes);
    }

    int PlayRound(Action<SimulatedChild> want)
    {
        var child = new SimulatedChild(play);
        child.Play(90, () => want(child));
        var score = Score;
        play.Tap(Key.Escape).Wait(0.5f).Tap("开始");
        Assert.Equal(0, Score);
        return score;
    }

    void ShootAhead(SimulatedChild child)
    {
        if (!play.Get<PsGameManager>().IsCoolingDown) child.Tap(Ahead(child.Reaction));
    }

    /// <summary>Returns roughly where a plane near the centre will be when the shot arrives.</summary>
    Vector2 Ahead(float delay)
    {
        var plane = Planes.Where(plane => MathF.Abs(plane.Node.Position2D.X) < 9).MinBy(plane => plane.speed);
        if (!plane) return new(1200, 200);
        var direction = new Vector2((plane.moveLeftToRight ? 1 : -1) * plane.speed * (delay + 0.35f), 0);
        return play.World.Pointer.WorldToScreen(plane.Node.Position + new Vector3(direction + new Vector2(hand.Normal(0.5f), hand.Normal(0.5f)), 0));
    }
}
