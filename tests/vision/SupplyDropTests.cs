using Whale.Tests.BlindPlayers;
using Whale.Vision.SupplyDrop;

namespace Whale.Tests.Vision;

public class SupplyDropTests
{
    static readonly Vector2 Somewhere = new(700, 600);

    internal GameTrial GameTrial
    {
        get
        {
            var (play, dice, wait) = (Begin(), new Dice(1), 0f);
            return new(play, Drop, () => play.Get<jhfkGameManager>().Delivered) { IsOver = () => !play.Get<jhfkGameManager>().IsPlaying };

            void Drop(SimulatedChild child)
            {
                if (!IsTimeToDrop(play, 0, child.Reaction + wait)) return;
                child.Tap(Somewhere);
                wait = dice.Range(-child.Reaction, child.Reaction) / 7;
            }
        }
    }

    [Fact]
    public void Boxes_dropped_in_time_land_and_the_runways_get_shorter()
    {
        var play = Begin();
        var game = play.Get<jhfkGameManager>();
        for (var score = 3; score < 20; score++)
        {
            Deliver(play);
            Assert.Equal(score + 1, game.CurrentScore);
        }
        play.Wait(3);
        Assert.Equal(0.75f, play.World.FindAll<jhfkRunway>().Min(runway => runway.Node.UniformScale));
    }

    [Theory]
    [InlineData(-0.1f)]
    [InlineData(0.4f)]
    public void A_tap_with_the_guide_hand_or_shortly_after_it_delivers_a_box(float later)
    {
        var play = Begin();
        var target = play.Get<jhfkGameManager>().tapMarker;
        play.Until(() => play.Get<jhfkRunway>().Node.Position.X <= target.Position.X - jhfkRunway.moveSpeed * later);
        play.Tap(Somewhere).Wait(1);
        Assert.Equal(1, play.Get<jhfkGameManager>().Delivered);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.3f)]
    public void A_tap_while_a_ship_fills_the_outline_always_delivers_a_box(float later)
    {
        var play = Begin();
        var (game, outline) = (play.Get<jhfkGameManager>(), play.Get("Outline"));
        for (var landed = 1; landed <= 35; landed++)
        {
            play.Until(() => Coming().Any());
            var next = Coming().First();
            play.Until(() => next.Node.Position.X <= outline.Position.X);
            play.Wait(later).Tap(Somewhere).Until(() => game.Delivered == landed);
        }
        Assert.Equal(0.5f, game.shipMarker.UniformScale);

        IEnumerable<jhfkRunway> Coming() => play.World.FindAll<jhfkRunway>().Where(runway => runway.Node.Position.X > outline.Position.X);
    }

    [Fact]
    public void The_guide_hand_taps_when_a_ship_fills_the_outline_until_the_child_can()
    {
        var play = Begin();
        var game = play.Get<jhfkGameManager>();
        for (var ship = 0; ship < 2; ship++) play.Until(() => game.outline.IsFull).Until(() => !game.outline.IsFull);
        for (var landed = 1; landed <= 3; landed++)
        {
            play.Until(() => game.outline.IsFull).Wait(0.1f);
            Assert.True(play.Get<GuideHand>().IsTapping);
            play.Tap(Somewhere).Until(() => game.Delivered == landed).Until(() => !game.outline.IsFull);
        }
        play.Until(() => game.outline.IsFull).Wait(0.1f);
        Assert.Null(play.World.Find<GuideHand>());
    }

    [Fact]
    public void Ships_keep_their_distance_even_while_the_guide_hand_slows_them_down()
    {
        var play = Begin();
        for (var second = 0; second < 60; second++)
        {
            var positions = play.Wait(1).World.FindAll<jhfkRunway>().Select(ship => ship.Node.Position.X).Order().ToArray();
            Assert.All(positions.Zip(positions.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 5, 13));
        }
    }

    [Fact]
    public void Only_a_box_on_the_deck_counts_as_delivered()
    {
        var landed = 0;
        const int times = 40;
        for (var time = 0; time < times; time++)
        {
            var play = Begin();
            var runway = play.Get<jhfkRunway>().Node;
            play.Until(() => runway.Position.X < play.Get<jhfkGameManager>().tapMarker.Position.X + 1.5f - time * 0.12f);
            play.Tap(Somewhere).Wait(0.95f);
            if (play.Get<jhfkGameManager>().Delivered == 0) continue;
            landed++;
            var position = play.Get<jhfkSupplyBox>().Node.Position - runway.Position;
            Assert.Equal(0.65f, position.Y, 0.05f);
            Assert.InRange(position.X, -1.1f, 1.1f);
        }
        Assert.InRange(landed, times / 3, times * 2 / 3);
    }

    [Fact]
    public void A_runway_keeps_its_box_and_a_second_one_gains_nothing()
    {
        var play = Begin();
        play.Until(() => IsTimeToDrop(play));
        var (box, runway) = (play.Tap(Somewhere).Get<jhfkSupplyBox>().Node, play.Get<jhfkRunway>().Node);
        play.Wait(0.3f).Tap(Somewhere).Wait(0.9f);
        var position = box.Position - runway.Position;
        play.Wait(0.9f);
        Assert.Equal(0, Vector3.Distance(position, box.Position - runway.Position), 0.05f);
        Assert.Equal([box], play.World.FindAll<jhfkSupplyBox>().Select(item => item.Node));
        Assert.Equal((1, 4), (play.Get<jhfkGameManager>().Delivered, play.Get<jhfkGameManager>().CurrentScore));
        play.Until(() => !box);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Each_miss_costs_a_box_and_the_last_one_ends_the_game(int landed)
    {
        var play = Begin();
        var game = play.Get<jhfkGameManager>();
        if (landed > 0) Deliver(play);
        for (var left = 2 + landed; left >= 0; left--)
        {
            play.Until(() => !IsTimeToDrop(play, near: 2));
            play.Tap(Somewhere);
            Assert.True(game.guide.IsActiveInTree == (landed == 0), "The dots that show how a box falls should be visible only until one has landed.");
            play.Wait(1.5f);
            Assert.Equal((left > 0, left), (game.IsPlaying, game.CurrentScore));
        }
        play.Wait(2);
        Assert.Contains($"送到了 {landed} 个包裹！", play.Texts);
        play.Tap("再玩一次");
        Assert.Equal((true, 3, 1), (game.IsPlaying, game.CurrentScore, play.World.FindAll<jhfkRunway>().Count));
    }

    [Theory]
    [InlineData("the same drag by <318, 318>")]
    [InlineData("small drags anywhere")]
    public void Blind_drags_rarely_hit_a_ship(string player) => Assert.True(BlindPlayerList.IsBeaten(player, "SupplyDrop"));

    /// <summary>Begins the game on a display with a fixed pixel size.</summary>
    internal static Play Begin()
    {
        var play = Play.Open(new SupplyDropScene());
        play.World.Ruler.PixelWidth = 0.2f;
        return play.Tap("开始").Wait(0.5f);
    }

    static void Deliver(Play play)
    {
        play.Until(() => IsTimeToDrop(play));
        play.Tap(Somewhere).Wait(1.5f);
    }

    /// <summary>Returns whether a box will land near the centre of a runway if dropped after <paramref name="delay"/> seconds.</summary>
    static bool IsTimeToDrop(Play play, float near = 0.3f, float delay = 0)
    {
        const float fall = 0.77f;
        var landing = play.Get<jhfkPlaneController>().Node.Position.X + 3.75f;
        return play.World.FindAll<jhfkRunway>()
            .Any(runway => MathF.Abs(runway.Node.Position.X - jhfkRunway.moveSpeed * (fall + delay) - landing) < near + jhfkRunway.moveSpeed * 0.05f);
    }
}
