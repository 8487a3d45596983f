using Whale.Vision.SupplyDrop;

namespace Whale.Tests.Vision;

public class SupplyDropTests
{
    /// <summary>Anywhere on the screen.</summary>
    static readonly Vector2 Somewhere = new(700, 600);

    [Fact]
    public void Boxes_that_are_dropped_in_time_land_and_the_runways_get_shorter()
    {
        var play = Play.Open(new SupplyDropScene()).Tap("开始");
        var game = play.The<jhfkGameManager>();
        for (var score = 3; score < 20; score++)
        {
            while (!IsTimeToDrop(play)) play.Frames(1);
            play.Tap(Somewhere).Wait(1.5f);
            Assert.Equal(score + 1, game.CurrentScore);
        }
        play.Wait(3);
        Assert.Equal(0.75f, play.World.FindAll<jhfkRunway>().Min(runway => runway.Node.Zoom));
    }

    [Fact]
    public void A_box_that_landed_rides_along_and_then_goes()
    {
        var play = Play.Open(new SupplyDropScene()).Tap("开始");
        while (!IsTimeToDrop(play)) play.Frames(1);
        play.Tap(Somewhere).Wait(0.9f);
        var (box, runway) = (play.The<jhfkSupplyBox>().Node, play.The<jhfkRunway>().Node);
        var place = box.Position - runway.Position;
        play.Wait(0.2f);
        Assert.Equal(0, Vector3.Distance(place, box.Position - runway.Position), 0.05f);
        play.Wait(0.5f);
        Assert.Empty(play.World.FindAll<jhfkSupplyBox>());
    }

    [Fact]
    public void Three_misses_end_the_game_and_a_new_one_begins_with_an_empty_sky()
    {
        var play = Play.Open(new SupplyDropScene()).Tap("开始");
        var game = play.The<jhfkGameManager>();
        play.Down(Somewhere).Wait(0.5f).Up().Tap(Somewhere);
        Assert.Equal(2, play.World.FindAll<jhfkSupplyBox>().Count);
        play.Tap(Somewhere).Wait(2);
        Assert.Equal((false, 0), (game.IsGameRunning, game.CurrentScore));
        play.Tap(Somewhere);
        Assert.Empty(play.World.FindAll<jhfkSupplyBox>());

        play.Tap("再玩一次");
        Assert.Equal((true, 3, 1), (game.IsGameRunning, game.CurrentScore, play.World.FindAll<jhfkRunway>().Count));
    }

    /// <summary>Whether the middle of a runway will be where a box lands that is dropped now.</summary>
    static bool IsTimeToDrop(Play play)
    {
        const float fall = 0.75f, landing = 3.75f;
        return play.World.FindAll<jhfkRunway>().Any(runway => MathF.Abs(runway.Node.Position.X - runway.moveSpeed * fall - landing) < 0.3f);
    }
}
