using Whale.Tests.BlindPlayers;
using Whale.Vision.SupplyDrop;

namespace Whale.Tests.Vision;

public class SupplyDropTests
{
    /// <summary>A position for taps. The game ignores where the child taps.</summary>
    static readonly Vector2 Anywhere = new(700, 600);

    /// <summary>How a simulated child plays. <c>./bench --blind-players</c> finds this method by reflection.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        var play = Begin();
        var game = play.Get<jhfkGameManager>();
        var dice = new Dice(1);
        var tapError = 0f;
        return new(play, Act: Drop, Score: () => game.Delivered) { IsOver = () => !game.IsPlaying };

        void Drop(SimulatedChild child)
        {
            if (!IsTimeToDrop(play, maxMiss: 0.15f, secondsBeforeDrop: child.Reaction + tapError)) return;
            child.Tap(Anywhere);
            // The child taps a little too early or too late. The slower they are, the larger is the error.
            tapError = dice.Range(-child.Reaction, child.Reaction) / 7;
        }
    }

    [Fact]
    public void Boxes_dropped_in_time_land_and_the_ships_get_shorter()
    {
        var play = Begin();
        var game = play.Get<jhfkGameManager>();
        // The child begins with three boxes, and each delivery brings another one.
        for (var boxesLeft = 4; boxesLeft <= 20; boxesLeft++)
        {
            Deliver(play);
            Assert.Equal(boxesLeft, game.CurrentScore);
        }
        play.Wait(3); // until the next ship appears. With 20 boxes left, ships have three quarters of their initial size.
        Assert.Equal(0.75f, play.World.FindAll<jhfkRunway>().Min(ship => ship.Node.UniformScale));
    }

    [Theory]
    [InlineData(-0.1f)]
    [InlineData(0.4f)]
    public void A_tap_with_the_guide_hand_or_shortly_after_it_delivers_a_box(float secondsAfterHand)
    {
        var play = Begin();
        var game = play.Get<jhfkGameManager>();
        var ship = play.Get<jhfkRunway>();
        var shipX = game.tapMarker.Position.X - jhfkRunway.moveSpeed * secondsAfterHand;
        play.Until(() => ship.Node.Position.X <= shipX);
        play.Tap(Anywhere).Wait(1);
        Assert.Equal(1, game.Delivered);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.3f)]
    public void A_tap_while_a_ship_fills_the_outline_always_delivers_a_box(float secondsAfterShipArrives)
    {
        var play = Begin();
        var game = play.Get<jhfkGameManager>();
        var outline = play.Get("Outline");
        for (var delivered = 1; delivered <= 35; delivered++)
        {
            play.Until(() => ShipsBeforeOutline().Any());
            var ship = ShipsBeforeOutline().First();
            play.Until(() => ship.Node.Position.X <= outline.Position.X);
            play.Wait(secondsAfterShipArrives).Tap(Anywhere);
            play.Until(() => game.Delivered == delivered);
        }
        const float minShipScale = 0.5f;
        Assert.Equal(minShipScale, game.shipMarker.UniformScale); // The outline is a child of this marker.

        IEnumerable<jhfkRunway> ShipsBeforeOutline() =>
            play.World.FindAll<jhfkRunway>().Where(ship => ship.Node.Position.X > outline.Position.X);
    }

    [Fact]
    public void The_guide_hand_taps_when_a_ship_fills_the_outline_until_the_child_can()
    {
        var play = Begin();
        var game = play.Get<jhfkGameManager>();
        // The child only watches while the first two ships pass.
        for (var ship = 0; ship < 2; ship++)
        {
            play.Until(() => game.outline.IsFilledByShip);
            play.Until(() => !game.outline.IsFilledByShip);
        }

        for (var delivered = 1; delivered <= 3; delivered++)
        {
            play.Until(() => game.outline.IsFilledByShip).Wait(0.1f);
            Assert.True(play.Get<GuideHand>().IsPressing);
            play.Tap(Anywhere);
            play.Until(() => game.Delivered == delivered);
            play.Until(() => !game.outline.IsFilledByShip);
        }
        play.Until(() => game.outline.IsFilledByShip).Wait(0.1f);
        Assert.Null(play.World.Find<GuideHand>());
    }

    [Fact]
    public void Ships_keep_their_distance_even_while_the_guide_hand_slows_them_down()
    {
        var play = Begin();
        for (var second = 0; second < 60; second++)
        {
            play.Wait(1);
            var shipsX = play.World.FindAll<jhfkRunway>().Select(ship => ship.Node.Position.X).Order().ToArray();
            // The distance between two ships is random: 9 units, give or take a third.
            const float tolerance = 1;
            for (var i = 1; i < shipsX.Length; i++) Assert.InRange(shipsX[i] - shipsX[i - 1], 6 - tolerance, 12 + tolerance);
        }
    }

    [Fact]
    public void Only_a_box_on_the_deck_counts_as_delivered()
    {
        const int tries = 40;
        var landed = 0;
        for (var i = 0; i < tries; i++)
        {
            var play = Begin();
            var game = play.Get<jhfkGameManager>();
            var ship = play.Get<jhfkRunway>().Node;
            // The first taps come too early, and the last ones too late.
            var tapX = game.tapMarker.Position.X + 1.5f - i * 0.12f;
            play.Until(() => ship.Position.X < tapX);
            play.Tap(Anywhere).Wait(0.95f);
            if (game.Delivered == 0) continue;

            landed++;
            // The box stands on the deck, between the two ends of the ship.
            var offset = play.Get<jhfkSupplyBox>().Node.Position - ship.Position;
            Assert.Equal(0.65f, offset.Y, tolerance: 0.05f);
            Assert.InRange(offset.X, -1.1f, 1.1f);
        }
        Assert.InRange(landed, tries / 3, tries * 2 / 3);
    }

    [Fact]
    public void A_ship_keeps_its_box_and_a_second_one_gains_nothing()
    {
        var play = Begin();
        var game = play.Get<jhfkGameManager>();
        var ship = play.Get<jhfkRunway>().Node;
        play.Until(() => IsTimeToDrop(play));
        play.Tap(Anywhere);
        var firstBox = play.Get<jhfkSupplyBox>().Node;
        play.Wait(0.3f).Tap(Anywhere).Wait(0.9f);

        var offset = firstBox.Position - ship.Position;
        play.Wait(0.9f);
        var movement = firstBox.Position - ship.Position - offset;
        Assert.Equal(0, movement.Length(), tolerance: 0.05f);
        var remainingBox = Assert.Single(play.World.FindAll<jhfkSupplyBox>());
        Assert.Equal(firstBox, remainingBox.Node);
        Assert.Equal(1, game.Delivered);
        Assert.Equal(4, game.CurrentScore);

        // The box leaves the screen with its ship.
        play.Until(() => !firstBox);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Each_miss_costs_a_box_and_the_last_one_ends_the_game(int delivered)
    {
        var play = Begin();
        var game = play.Get<jhfkGameManager>();
        if (delivered > 0) Deliver(play);
        // The child begins with three boxes, and has one more after a delivery. Each miss costs one.
        for (var boxesLeft = 2 + delivered; boxesLeft >= 0; boxesLeft--)
        {
            // The box falls into the sea, more than two units from the centre of each ship. A ship is 2.8 units long.
            play.Until(() => !IsTimeToDrop(play, maxMiss: 2.15f));
            play.Tap(Anywhere);
            // The dots that show how a box falls are visible only until one has landed.
            var hasGuide = game.guide.IsActiveInTree;
            Assert.Equal(delivered == 0, hasGuide);

            play.Wait(1.5f);
            Assert.Equal(boxesLeft, game.CurrentScore);
            Assert.Equal(boxesLeft > 0, game.IsPlaying);
        }
        play.Wait(2);
        Assert.Contains($"送到了 {delivered} 个包裹！", play.Texts);

        play.Tap("再玩一次");
        Assert.True(game.IsPlaying);
        Assert.Equal(3, game.CurrentScore);
        Assert.Single(play.World.FindAll<jhfkRunway>());
    }

    [Theory]
    // The names of two blind players. The first one always drags by 318 points to the right and 318 points up.
    [InlineData("the same drag by <318, 318>")]
    [InlineData("small drags anywhere")]
    public void Blind_drags_rarely_hit_a_ship(string player) =>
        BlindPlayerList.PlayAndAssertChildWins(game: "SupplyDrop", againstBlindPlayer: player);

    /// <summary>
    /// Begins the game on a display whose pixels are 0.2 mm wide. If this size were unknown, a parent would first have to measure the
    /// display.
    /// </summary>
    internal static Play Begin()
    {
        var play = Play.Open(new SupplyDropScene());
        play.World.Ruler.PixelWidth = 0.2f;
        return play.Tap("开始").Wait(0.5f);
    }

    static void Deliver(Play play)
    {
        play.Until(() => IsTimeToDrop(play));
        play.Tap(Anywhere).Wait(1.5f);
    }

    /// <summary>Returns whether a box will land near the centre of a ship if it is dropped a moment later.</summary>
    /// <param name="maxMiss">Largest distance between the box and the centre of the ship, in units.</param>
    static bool IsTimeToDrop(Play play, float maxMiss = 0.45f, float secondsBeforeDrop = 0)
    {
        // While a box falls from the aircraft to a ship's deck, it also flies to the right.
        const float fallSeconds = 0.77f;
        const float fallDistanceX = 3.75f;
        var landingX = play.Get<jhfkPlaneController>().Node.Position.X + fallDistanceX;
        var distanceUntilLanding = jhfkRunway.moveSpeed * (fallSeconds + secondsBeforeDrop);
        return play.World.FindAll<jhfkRunway>().Exists(ship =>
        {
            var shipX = ship.Node.Position.X - distanceUntilLanding;
            return MathF.Abs(shipX - landingX) < maxMiss;
        });
    }
}
