using Whale.Vision.RingAndFish;

namespace Whale.Tests.Vision;

public class RingAndFishTests
{
    [Fact]
    public void The_halves_of_the_ring_can_be_held_on_their_way_and_part_half_as_far_in_the_game()
    {
        var play = Play.Open(new RingAndFishScene());
        var (screens, ring) = (play.The<jhtyUIManager>(), play.The<jhtyGameManager>().gameCircleController);
        Assert.Contains("当前检测集合范围", play.Texts);
        play.Tap(screens.separateButton!).Wait(2).Tap(screens.separateButton!).Wait(5).Tap(screens.separateButton!).Wait(1).Tap(screens.confirmButton!);
        Assert.Contains("当前检测散开范围", play.Texts);
        play.Tap(screens.separateButton!).Wait(1).Tap(screens.confirmButton!);

        var places = new List<float>();
        for (var i = 0; i < 60; i++)
        {
            play.Wait(0.1f);
            places.Add(ring.blueCircle.Node.LocalPosition.X); // To the right the eyes turn inwards.
            Assert.Equal(-places[^1], ring.redCircle.Node.LocalPosition.X);
        }
        Assert.Equal(60, places.Max(), 3f);
        Assert.Equal(-20, places.Min(), 3f);
    }

    [Fact]
    public void Who_never_sees_two_rings_has_nothing_measured_and_they_stay_one()
    {
        var play = Play.Open(new RingAndFishScene());
        for (var way = 0; way < 2; way++) play.Tap(play.The<jhtyUIManager>().separateButton!).Wait(28);
        var game = play.The<jhtyGameManager>();
        Assert.Equal((jhtyGameManager.GameState.GamePlaying, 0), (game.CurrentState, game.gameCircleController.GetCurrentDistance()));
    }

    [Fact]
    public void The_ring_goes_with_the_finger_and_catches_fish_for_five_minutes()
    {
        var play = Begin();
        var (game, ring) = (play.The<jhtyGameManager>(), play.The<jhtyGameManager>().gameCircleController.Node);
        for (var caught = 0; caught < 5; caught++)
        {
            while (play.World.Find<jhtyFish>() is null) play.Frames(1);
            var place = Screen.Size / 2 + play.The<jhtyFish>().Node.Position2D;
            play.Down(place).Frames(2).Up();
            Assert.Equal(place - Screen.Size / 2, ring.Position2D);
            Assert.Equal(caught + 1, game.Score);
        }

        play.Wait(100);
        Assert.Equal(8, play.World.FindAll<jhtyFish>().Count);
        play.Wait(200);
        Assert.Contains($"最终分数: {game.Score}", play.Texts);
        Assert.Empty(play.World.FindAll<jhtyFish>());
        play.Tap("再玩一次");
        Assert.InRange(game.Score, 0, 1); // A fish may come up in the ring.
        Assert.Contains("05:00", play.Texts);
    }

    /// <summary>Measures a little, each way, and the game begins.</summary>
    internal static Play Begin()
    {
        var play = Play.Open(new RingAndFishScene());
        var screens = play.The<jhtyUIManager>();
        for (var way = 0; way < 2; way++) play.Tap(screens.separateButton!).Wait(2).Tap(screens.confirmButton!);
        return play;
    }
}
