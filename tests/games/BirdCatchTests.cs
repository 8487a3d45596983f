using Whale.TapGames.BirdCatch;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class BirdCatchTests
{
    readonly Play play = Play.Open(new FbGameplayScene());

    List<FbBirdBehavior> Birds => play.World.FindAll<FbBirdBehavior>();
    Node Plane => play.Get<FbPlayerController>().Node;

    internal GameTrial GameTrial => new(play, ChaseNearest, () => 6 - Birds.Count) { IsChase = true };

    [Fact]
    public void A_child_who_looks_catches_all_six_birds_much_faster_than_blind_taps()
    {
        var looking = Enumerable.Range(0, 12).Select(_ => PlayRound(ChaseNearest)).ToList();
        var blind = PlayRound(child => child.TapBlindly());
        Assert.All(looking, seconds => Assert.InRange(seconds, 3, 60));
        Assert.InRange(blind, looking.Average() * 1.5f, float.MaxValue);
        Assert.True(BlindPlayerList.IsBeaten("a finger in wide circles in 6 s", "BirdCatch"));
    }

    void ChaseNearest(SimulatedChild child)
    {
        if (Birds.MinBy(bird => Vector2.Distance(bird.Node.Position2D, Plane.Position2D)) is { } nearest) child.Hold(nearest);
    }

    /// <summary>Plays a round and returns its duration in seconds.</summary>
    float PlayRound(Action<SimulatedChild> want)
    {
        Assert.Equal(6, Birds.Count);
        Assert.Contains("得分: 0", play.Texts);
        var child = new SimulatedChild(play);
        var seconds = child.Play(300, () => want(child), until: () => Birds.Count == 0);
        Assert.Contains($"得分: {6 - Birds.Count}", play.Texts);
        play.Wait(3.1f);
        return seconds;
    }
}
