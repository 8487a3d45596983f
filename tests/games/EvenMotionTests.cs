namespace Whale.Tests.Games;

/// <summary>Finds objects that don't move in every frame. The exercises train eyes that follow moving objects.</summary>
public class EvenMotionTests
{
    public static TheoryData<string> Games => TimeAloneTests.Games;

    [Theory]
    [MemberData(nameof(Games))]
    public void Nothing_judders_on_a_display_of_144_Hz(string game)
    {
        var play = TimeAloneTests.BeginRound(game);
        play.UpdateRate = 144;
        var watch = play.World.SceneRoot.Add(new MotionWatch { UpdateRate = play.UpdateRate });
        play.Wait(10);
        Assert.Empty(watch.JudderingObjects);
    }
}
