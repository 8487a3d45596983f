using Whale.Tests.Hands;
using Whale.Vision.SupplyDrop;

namespace Whale.Tests.Vision;

public class SupplyDropTests
{
    /// <summary>Anywhere on the screen.</summary>
    static readonly Vector2 Somewhere = new(700, 600);

    internal Visit Visit
    {
        get
        {
            var (play, dice, wait) = (Begin(), new Dice(1), 0f);
            return new(play, Drop, () => Points(play)) { IsOver = () => !play.The<jhfkGameManager>().IsPlaying };

            void Drop(Beginner child)
            {
                if (!IsTimeToDrop(play, 0, child.Reaction + wait)) return;
                child.Tap(Somewhere);
                wait = dice.Range(-child.Reaction, child.Reaction) / 7;
            }
        }
    }

    static float Points(Play play) => play.The<jhfkGameManager>() is var game ? game.Delivered + game.InMiddle : 0;

    [Fact]
    public void Boxes_that_are_dropped_in_time_land_and_the_runways_get_shorter_and_faster()
    {
        var play = Begin();
        var game = play.The<jhfkGameManager>();
        for (var score = 3; score < 20; score++)
        {
            while (!IsTimeToDrop(play)) play.Frames(1);
            play.Tap(Somewhere).Wait(1.5f);
            Assert.Equal(score + 1, game.CurrentScore);
        }
        play.Wait(3);
        var last = play.World.FindAll<jhfkRunway>().MinBy(runway => runway.Node.Zoom)!;
        Assert.Equal(0.75f, last.Node.Zoom);
        Assert.True(last.moveSpeed > 4);
    }

    [Fact]
    public void A_box_that_landed_rides_along_and_then_goes()
    {
        var play = Begin();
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
        var play = Begin();
        var game = play.The<jhfkGameManager>();
        play.Tap(Somewhere).Tap(Somewhere).Tap(Somewhere);
        Assert.Single(play.World.FindAll<jhfkSupplyBox>());
        for (var misses = 0; game.IsPlaying && misses < 50; misses++)
        {
            while (IsTimeToDrop(play, 2)) play.Frames(1);
            play.Tap(Somewhere).Wait(1.4f);
        }
        Assert.Equal((false, 0), (game.IsPlaying, game.CurrentScore));
        play.Wait(2);
        Assert.Contains($"送到了 {game.Delivered} 个包裹！\n正中 {game.InMiddle} 个", play.Texts);
        play.Tap("再玩一次");
        Assert.Equal((true, 3, 1), (game.IsPlaying, game.CurrentScore, play.World.FindAll<jhfkRunway>().Count));
    }

    [Fact]
    public void Who_looks_delivers()
    {
        var good = Deliver(Beginner.GoodDelay, 0.05f);
        var child = Deliver(Beginner.Delay, 0.1f);
        var hammer = Deliver(0, null);
        Assert.True(good.Points > child.Points && child.Points >= 3 * hammer.Points, $"{good}, {child}, {hammer}");
        Assert.InRange(child.Seconds, 40, 300);
        Assert.InRange(good.Seconds, 40, 300);
    }

    [Fact]
    public void A_steady_hand_does_not_meet_ship_after_ship() => Assert.True(HandList.IsBeaten("the same drag by <318, 318>", "SupplyDrop"));

    /// <summary>On a display whose size is known.</summary>
    internal static Play Begin()
    {
        var play = Play.Open(new SupplyDropScene());
        play.World.Ruler.Pixel = 0.2f;
        return play.Tap("开始").Wait(0.5f);
    }

    /// <summary>The mean of five rounds.</summary>
    /// <param name="slip">Seconds by which the hand is early or late. Without it, it hammers.</param>
    static (float Points, float Seconds) Deliver(float delay, float? slip)
    {
        var (boxes, seconds) = (0f, 0f);
        for (var seed = 1; seed <= 5; seed++)
        {
            var play = Begin();
            var game = play.The<jhfkGameManager>();
            var hand = new Beginner(play, seed, delay);
            var dice = new Dice(seed);
            var wait = 0f;
            seconds += hand.Play(400, () =>
            {
                if (slip is not { } most) hand.Hammer(Somewhere);
                else if (IsTimeToDrop(play, 0, delay + wait))
                {
                    hand.Tap(Somewhere);
                    wait = dice.Range(-most, most);
                }
            }, until: () => !game.IsPlaying) / 5;
            boxes += (game.Delivered + game.InMiddle) / 5f;
        }
        return (boxes, seconds);
    }

    /// <summary>Whether the middle of a runway will be where a box lands that is dropped now, or a little later.</summary>
    static bool IsTimeToDrop(Play play, float near = 0.3f, float later = 0)
    {
        const float fall = 0.77f;
        var landing = play.The<jhfkPlaneController>().Node.Position.X + 3.75f;
        return play.World.FindAll<jhfkRunway>()
            .Any(runway => MathF.Abs(runway.Node.Position.X - runway.moveSpeed * (fall + later) - landing) < near + runway.moveSpeed * 0.05f);
    }
}
