using Whale.TapGames.BirdCatch;

namespace Whale.Tests.Games;

public class BirdCatchTests
{
    readonly Play play = Play.Open(new FbGameplayScene());

    List<FbBirdBehavior> Birds => play.World.FindAll<FbBirdBehavior>();
    Node Plane => play.The<FbPlayerController>().Node;

    [Fact]
    public void Who_looks_catches_all_six_birds_in_a_minute_and_sooner_than_who_does_not()
    {
        var (looking, blind) = (0f, 0f);
        for (var round = 0; round < 6; round++)
        {
            looking += PlayRound(child => child.Hold(Birds.MinBy(bird => Vector2.Distance(bird.Node.Position2D, Plane.Position2D))!));
            blind += PlayRound(child => child.TapBlindly());
        }
        Assert.InRange(looking / 6, 5, 60);
        Assert.InRange(blind, looking * 1.5f, float.MaxValue);
        Assert.Empty(play.Errors);
    }

    /// <summary>Tells how long it took.</summary>
    float PlayRound(Action<Beginner> want)
    {
        Assert.Equal(6, Birds.Count);
        Assert.Contains("得分: 0", play.Texts);
        var child = new Beginner(play);
        var seconds = child.Play(300, () => want(child), until: () => Birds.Count == 0);
        Assert.Contains("得分: 6", play.Texts);
        play.Wait(3.1f);
        return seconds;
    }
}
