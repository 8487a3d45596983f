using Whale.TapGames.BirdCatch;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class BirdCatchTests
{
    const int BirdCount = 6;

    /// <summary>Seconds until new birds have appeared, after all birds have been caught.</summary>
    const float BreakSeconds = 3.1f;

    readonly Play play = Play.Open(new FbGameplayScene());

    List<FbBirdBehavior> Birds => play.World.FindAll<FbBirdBehavior>();
    Node Aeroplane => play.Get<FbPlayerController>().Node;

    [Fact]
    public void A_child_who_looks_catches_all_six_birds_much_faster_than_blind_taps()
    {
        var lookingSeconds = new List<float>();
        for (var round = 0; round < 12; round++)
        {
            var seconds = PlayRound(ChaseNearestBird);
            Assert.InRange(seconds, 3, 60);
            lookingSeconds.Add(seconds);
        }
        // By luck, blind taps can catch all birds within seconds, but hardly in two rounds in a row.
        Assert.True(AreBlindTapsSlow() || AreBlindTapsSlow());

        bool AreBlindTapsSlow() => PlayRound(child => child.TapBlindly()) >= lookingSeconds.Average() * 1.5f;
    }

    /// <summary>Plays a round and returns its duration in seconds.</summary>
    float PlayRound(Action<SimulatedChild> act)
    {
        Assert.Equal(BirdCount, Birds.Count);
        Assert.Contains("得分: 0", play.Texts);
        var child = new SimulatedChild(play);
        var seconds = child.Play(300, () => act(child), until: () => Birds.Count == 0);
        var caughtCount = BirdCount - Birds.Count; // Fewer than all if the time was up.
        Assert.Contains($"得分: {caughtCount}", play.Texts);
        play.Wait(BreakSeconds);
        return seconds;
    }

    [Fact]
    public void A_finger_that_moves_in_wide_circles_catches_few_birds() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "BirdCatch", againstBlindPlayer: "a finger in wide circles in 6 s");

    [Fact]
    public void A_child_who_only_taps_in_the_sky_sees_how_to_use_the_joystick()
    {
        // The hand comes later if a bird happens to fly into the plane.
        play.Until(() => play.World.Find<GuideHand>(), act: () => play.Tap(Screen.Size / 2).Wait(1));
        var hand = play.Get<GuideHand>();
        Assert.Equal(play.Get<Joystick>().Node, hand.Target);

        play.Hold(Key.Right, isHeld: true);
        play.Wait(0.5f);
        Assert.Null(play.World.Find<GuideHand>());
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: ChaseNearestBird, Score: () => BirdCount - Birds.Count)
    {
        // A blind player who knows where all objects are would play as well as the child, because the only task is to reach moving birds.
        ExcludesPlayersWhoKnowObjects = true,
    };

    void ChaseNearestBird(SimulatedChild child)
    {
        var nearestBird = Birds.MinBy(bird => Vector2.Distance(bird.Node.Position2D, Aeroplane.Position2D));
        if (nearestBird) child.Hold(nearestBird);
    }
}
