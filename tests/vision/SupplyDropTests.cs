using Whale.Tests.BlindPlayers;
using Whale.Vision.SupplyDrop;

namespace Whale.Tests.Vision;

/// <summary>
/// Tests the game in which an aircraft drops boxes onto ships. An outline shows where a ship has to be when the child taps.
/// </summary>
public class SupplyDropTests
{
    /// <summary>Number of boxes with which the child begins. Each delivery brings another one, and each miss costs one.</summary>
    const int InitialBoxes = 3;

    /// <summary>Seconds from the start of a round until a tap drops a box.</summary>
    const float SecondsToFirstBox = 1.25f;

    readonly Play play = Calibration.OpenMeasured(new SupplyDropScene()).Tap("开始").Wait(SecondsToFirstBox);
    readonly SupplyDropPlayer player;

    public SupplyDropTests() => player = new(play);

    jhfkGameManager Game => play.Get<jhfkGameManager>();
    int BoxesLeft => Game.CurrentScore;
    List<jhfkRunway> Ships => play.World.FindAll<jhfkRunway>();

    [Fact]
    public void Each_box_on_a_ship_brings_another_box()
    {
        for (var delivered = 1; delivered <= 3; delivered++)
        {
            Deliver();
            Assert.Equal(InitialBoxes + delivered, BoxesLeft);
        }
    }

    [Fact]
    public void Ships_have_three_quarters_of_their_size_once_the_child_has_twenty_boxes()
    {
        while (BoxesLeft < 20) Deliver();
        play.Wait(3); // until the next ship appears
        Assert.Equal(0.75f, Ships.Min(ship => ship.Node.UniformScale));
    }

    void Deliver()
    {
        WaitUntilBoxWouldLand();
        DropBox().Wait(1.5f);
    }

    Play DropBox() => play.Tap(SupplyDropPlayer.Anywhere);

    void WaitUntilBoxWouldLand()
    {
        const float maxDistanceFromCenter = 0.45f; // A ship is 3.4 units long at first, and at least half as long later.
        play.Until(() => player.PredictMissDistance() < maxDistanceFromCenter);
    }

    [Theory]
    [InlineData(-0.1f)]
    [InlineData(0.4f)]
    public void A_tap_shortly_before_or_after_that_of_the_guide_hand_delivers_a_box(float secondsAfterHand)
    {
        // The hand taps when a ship reaches the marker. Ships move to the left.
        var distanceAfterHand = Game.runwaySpawner.moveSpeed * secondsAfterHand;
        var shipX = Game.tapMarker.Position.X - distanceAfterHand;
        var ship = play.Get<jhfkRunway>().Node;
        play.Until(() => ship.Position.X <= shipX);
        DropBox().Wait(1);
        Assert.Equal(1, Game.Delivered);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.3f)]
    public void A_tap_while_a_ship_fills_the_outline_always_delivers_a_box(float secondsAfterShipArrives)
    {
        const int deliveries = 35; // more than it takes until the ships have their smallest size
        var outline = play.Get("Outline");
        for (var delivered = 1; delivered <= deliveries; delivered++)
        {
            // Ships come from the right.
            play.Until(() => Ships.Exists(IsRightOfOutline));
            var ship = Ships.Find(IsRightOfOutline)!;
            play.Until(() => !IsRightOfOutline(ship));
            play.Wait(secondsAfterShipArrives);
            DropBox();
            play.Until(() => Game.Delivered == delivered);
        }
        const float smallestScale = 0.5f;
        Assert.Equal(smallestScale, outline.Scale.X);

        bool IsRightOfOutline(jhfkRunway ship) => ship.Node.Position.X > outline.Position.X;
    }

    [Fact]
    public void The_guide_hand_taps_when_a_ship_fills_the_outline_until_the_child_can()
    {
        // The child only watches while the first two ships pass.
        for (var ship = 1; ship <= 2; ship++)
        {
            play.Until(() => Game.outline.IsFilledByShip);
            play.Until(() => !Game.outline.IsFilledByShip);
        }

        // The child taps with the hand three times.
        for (var delivered = 1; delivered <= 3; delivered++)
        {
            play.Until(() => Game.outline.IsFilledByShip).Wait(0.1f);
            Assert.True(play.Get<GuideHand>().IsPressing);
            DropBox();
            play.Until(() => Game.Delivered == delivered);
            play.Until(() => !Game.outline.IsFilledByShip);
        }

        play.Until(() => Game.outline.IsFilledByShip).Wait(0.1f);
        Assert.Null(play.World.Find<GuideHand>());
    }

    [Fact]
    public void Ships_keep_their_distance_even_while_the_guide_hand_slows_them_down()
    {
        for (var second = 0; second < 60; second++)
        {
            play.Wait(1);
            var shipsX = Ships.Select(ship => ship.Node.Position.X).Order().ToList();
            foreach (var (shipX, nextShipX) in shipsX.Zip(shipsX.Skip(1)))
            {
                const float shipDistance = 9;
                Assert.Equal(shipDistance, nextShipX - shipX, tolerance: 0.1f);
            }
        }
    }

    [Fact]
    public void About_half_of_the_boxes_land_if_the_taps_range_from_too_early_to_too_late()
    {
        const int taps = 40;
        var landedBoxes = 0;
        for (var tap = 0; tap < taps; tap++)
        {
            // The first tap comes when the ship is still 2.5 units in front of the marker, and each next one a little later.
            var distanceToMarker = 2.5f - tap * 0.18f;
            if (DropAndCheckLanding(distanceToMarker)) landedBoxes++;
            play.Tap(Key.Escape).Tap("开始").Wait(0.5f); // Each tap has a round of its own.
        }
        Assert.InRange(landedBoxes, taps / 3, taps * 2 / 3);
    }

    /// <summary>The outline shows when to tap. Small children see it late, and then need time to move a finger.</summary>
    [Fact]
    public void A_box_lands_if_the_child_taps_a_second_after_the_outline_has_lit_up()
    {
        for (var box = 1; box <= 3; box++) Deliver(); // Then the guide hand no longer slows the ships down.
        play.Until(() => !Game.outline.IsFilledByShip);
        play.Until(() => Game.outline.IsFilledByShip).Wait(1);
        DropBox().Wait(0.95f);
        Assert.Equal(4, Game.Delivered);
    }

    /// <summary>
    /// Drops a box when the first ship is at this distance from the marker, where the guide hand would tap. Returns whether the box counts
    /// as delivered, and checks that such a box stands on the ship's deck.
    /// </summary>
    bool DropAndCheckLanding(float distanceToMarker)
    {
        var ship = play.Get<jhfkRunway>().Node;
        var tapX = Game.tapMarker.Position.X + distanceToMarker;
        play.Until(() => ship.Position.X < tapX);
        DropBox().Wait(0.95f);
        if (Game.Delivered == 0) return false;

        const float deckY = 0.73f; // height of a standing box's centre above that of the ship
        const float deckEndX = 1.3f;
        var shipToBox = play.Get<jhfkSupplyBox>().Node.Position - ship.Position;
        Assert.Equal(deckY, shipToBox.Y, tolerance: 0.05f);
        Assert.InRange(shipToBox.X, -deckEndX, deckEndX);
        return true;
    }

    [Fact]
    public void A_box_moves_with_its_ship_until_both_have_left_the_screen()
    {
        var ship = play.Get<jhfkRunway>().Node;
        WaitUntilBoxWouldLand();
        DropBox().Wait(1.2f);
        var box = play.Get<jhfkSupplyBox>().Node;
        var shipToBox = box.Position - ship.Position;

        play.Until(() => Game.outline.IsFilledByShip).Wait(1); // The guide hand slows the ships down.
        var newShipToBox = box.Position - ship.Position;
        Assert.Equal(0, Vector3.Distance(shipToBox, newShipToBox), tolerance: 0.05f);

        play.Until(() => !box);
    }

    [Fact]
    public void A_second_box_on_the_same_ship_counts_too()
    {
        WaitUntilBoxWouldLand();
        DropBox().Wait(0.3f);
        DropBox().Wait(1.2f);
        Assert.Equal(2, Game.Delivered);
        Assert.Equal(InitialBoxes + 2, BoxesLeft);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Each_miss_costs_a_box_and_the_last_one_ends_the_game(int delivered)
    {
        for (var delivery = 0; delivery < delivered; delivery++) Deliver();
        var boxes = InitialBoxes + delivered;
        for (var misses = 1; misses <= boxes; misses++)
        {
            Assert.True(Game.IsPlaying);
            Miss();
            Assert.Equal(boxes - misses, BoxesLeft);
        }
        Assert.False(Game.IsPlaying);
        play.Wait(2);
        Assert.Contains($"送到了 {delivered} 个包裹！", play.Texts);
    }

    [Fact]
    public void A_box_that_lands_after_the_last_miss_is_in_the_result()
    {
        while (BoxesLeft > 1) Miss();
        // Just before a ship arrives, the child taps twice: the first box falls into the sea, and the second one lands on the ship.
        const float missDistance = 2;
        play.Until(() => player.PredictMissDistance() > missDistance);
        play.Until(() => player.PredictMissDistance() < missDistance);
        DropBox().Wait(0.35f);
        DropBox();
        play.Until(() => !Game.IsPlaying);
        Assert.Equal(0, Game.Delivered);
        play.Wait(3);
        Assert.Contains("送到了 1 个包裹！", play.Texts);
    }

    void Miss()
    {
        // A ship ends 1.7 units from its centre, so a box at this distance falls into the sea.
        const float safeMissDistance = 2.15f;
        play.Until(() => player.PredictMissDistance() >= safeMissDistance);
        DropBox().Wait(1.5f);
    }

    [Fact]
    public void Dots_show_how_a_box_falls_until_the_first_one_has_landed()
    {
        Miss();
        Assert.True(Game.guide.IsActiveInTree);
        Deliver();
        Assert.False(Game.guide.IsActiveInTree);
    }

    [Fact]
    public void A_second_tap_on_the_start_button_drops_no_box()
    {
        play.Tap(Key.Escape).Wait(0.5f);
        var startButton = play.World.Viewport.ScreenPositionOf(play.Get("开始"));
        play.Tap(startButton).Wait(0.65f).Tap(startButton).Wait(2);
        Assert.Equal(InitialBoxes, BoxesLeft);
    }

    [Fact]
    public void After_a_lost_game_the_next_one_begins_with_three_boxes_and_one_ship()
    {
        while (Game.IsPlaying) Miss();
        play.Wait(2).Tap("再玩一次");
        Assert.True(Game.IsPlaying);
        Assert.Equal(InitialBoxes, BoxesLeft);
        Assert.Single(Ships);
    }

    [Theory]
    // The names of two blind players. The first one always drags by 318 points to the right and 318 points up.
    [InlineData("the same drag by <318, 318>")]
    [InlineData("small drags anywhere")]
    public void Blind_drags_rarely_hit_a_ship(string blindPlayer) =>
        BlindPlayerList.PlayAndAssertChildWins(game: "SupplyDrop", againstBlindPlayer: blindPlayer);

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: player.DropOntoShip, Score: () => Game.Delivered)
    {
        IsOver = () => !Game.IsPlaying,
    };
}
