using Whale.PlacementPuzzles.CarPark;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

/// <summary>In this game, parked cars become cannons, which defend a castle against monsters.</summary>
public class CarParkTests
{
    const string AllSlotsTaken = "没有空位了，等一等！";

    readonly Play play = Play.Open(new CarParkScene()).Tap("开始").Wait(0.5f);

    GameControl Game => play.Get<GameControl>();
    GridManager Grid => play.Get<GridManager>();

    /// <summary>Number of cars that are still parked.</summary>
    int ParkedCount => Grid.Cars.Count();

    Car? FreeCar => Grid.Cars.FirstOrDefault(HasFreePath);

    bool HasFreePath(Car car) => Grid.FirstInDirection(car.cell, car.direction) == null;

    [Fact]
    public void A_slow_child_defends_the_castle_in_all_levels()
    {
        play.Wait(1);
        for (var level = 1; level <= Level.All.Count; level++)
        {
            Assert.Contains($"Level {level}", play.Texts);
            var slowChild = SimulatedChild.Slow(play, seed: level);
            var seconds = slowChild.Play(100, () => slowChild.Tap(FreeCar), until: () => !Game.IsPlaying);
            Assert.InRange(seconds, 10, 60);
            Assert.InRange(Game.castle.Health, 60, 100);
            play.Wait(2.5f).Tap("下一关").Wait(1);
        }
        // After the last level, the first one follows.
        Assert.Contains("Level 1", play.Texts);
    }

    [Fact]
    public void Blind_taps_lose_the_castle()
    {
        // In the easier levels, blind taps sometimes win.
        const int firstHardLevel = 10;
        for (var level = firstHardLevel; level <= Level.All.Count; level++)
        {
            Game.levels.Play(level);
            var blindChild = new SimulatedChild(play, seed: level);
            blindChild.Play(100, blindChild.TapBlindly, until: () => !Game.IsPlaying);
            Assert.Equal(0, Game.castle.Health);
        }
        play.Wait(2.5f).Tap("再试一次").Wait(1);
        Assert.Equal(100, Game.castle.Health);
    }

    [Fact]
    public void Tapping_all_cars_in_turn_fails() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "CarPark", againstBlindPlayer: "all objects in turn every 0.8 s");

    [Fact]
    public void An_author_turns_only_the_car_under_the_pointer()
    {
        AuthorTools.AddTo(play.World);
        play.Wait(1);
        var cars = Grid.Cars.ToArray();
        var directions = cars.Select(car => car.direction).ToArray();
        var firstCarPosition = play.World.Viewport.ScreenPositionOf(cars[0].Node);
        play.MoveTo(firstCarPosition).Tap(Key.RightMouseButton);
        var turnedCars = cars.Where((car, i) => car.direction != directions[i]);
        Assert.Equal([cars[0]], turnedCars);
    }

    [Fact]
    public void A_driving_car_takes_only_one_slot_even_if_the_others_are_shuffled_meanwhile()
    {
        const int slotCount = 3;
        play.Wait(1);
        var countBefore = ParkedCount;
        var drivingCar = FreeCar!;
        play.Tap(drivingCar).Tap("换位").Wait(0.45f);
        play.Tap(drivingCar).Wait(1.5f); // It is still on its way when it is tapped again.
        for (var slot = 2; slot <= slotCount; slot++) play.Tap(FreeCar!).Wait(1.5f);
        Assert.Equal(countBefore - slotCount, ParkedCount);
    }

    [Fact]
    public void All_cars_can_leave_even_after_they_were_shuffled()
    {
        for (var level = 1; level <= Level.All.Count; level++)
        {
            Game.levels.Play(level);
            play.Wait(1);
            for (var shuffleCount = 0; shuffleCount < 5; shuffleCount++)
            {
                Assert.Empty(CarsThatCantLeave());
                play.Tap("换位").Wait(0.5f); // shuffles the cars
            }
        }

        List<Car> CarsThatCantLeave()
        {
            var remainingCars = Grid.Cars.ToList();
            while (true)
            {
                // Each car that leaves may clear the path of others, which then leave in the next round.
                var leavingCars = remainingCars.FindAll(car => !remainingCars.Exists(other => IsBlockedBy(car, other)));
                if (leavingCars.Count == 0) return remainingCars;
                remainingCars.RemoveAll(leavingCars.Contains);
            }
        }

        static bool IsBlockedBy(Car car, Car other)
        {
            var offset = other.cell - car.cell;
            var isVertical = car.direction.X == 0;
            var isInLane = isVertical ? offset.X == 0 : offset.Y == 0;
            // The dot product is negative if the other car stands behind this one.
            var cellsAhead = offset.X * car.direction.X + offset.Y * car.direction.Y;
            return isInLane && cellsAhead > 0;
        }
    }

    [Fact]
    public void While_a_blocked_car_rolls_back_no_other_car_can_leave()
    {
        play.Wait(1);
        var blockedCar = Grid.Cars.First(car => !HasFreePath(car));
        var parkingPosition = blockedCar.Node.Position2D;
        play.Tap(blockedCar).Wait(0.2f);
        Assert.NotEqual(parkingPosition, blockedCar.Node.Position2D);

        var initialCount = ParkedCount;
        play.Tap(FreeCar!).Wait(1.5f);
        Assert.Equal(parkingPosition, blockedCar.Node.Position2D);
        Assert.Equal(initialCount, ParkedCount);
    }

    [Fact]
    public void Cars_wait_for_a_free_slot_and_a_button_adds_one()
    {
        play.Wait(1);
        var initialCount = ParkedCount;
        // There are three slots for four cars. Each car needs up to a second to its slot.
        for (var i = 0; i < 4; i++) play.Tap(FreeCar!).Wait(1.1f);
        Assert.Equal(initialCount - 3, ParkedCount);
        Assert.Contains(AllSlotsTaken, play.Texts);

        const string addSlotButton = "车位";
        play.Tap(addSlotButton).Tap(FreeCar!);
        Assert.DoesNotContain(AllSlotsTaken, play.Texts);
        Assert.Equal(initialCount - 4, ParkedCount);
    }

    [Fact]
    public void Monsters_wait_during_a_pause_and_disappear_when_the_child_leaves()
    {
        play.Wait(1).Tap(FreeCar!).Wait(5); // The monsters come after the first car has left.
        var monsterCount = play.World.FindAll<Enemy>().Count;
        Assert.NotEqual(0, monsterCount);
        play.Tap(Key.Escape).Wait(60);
        Assert.Equal(monsterCount, play.World.FindAll<Enemy>().Count);
        Assert.Equal(100, Game.castle.Health);

        play.Tap("选关").Wait(10); // long enough for further monsters to come
        Assert.Empty(play.World.FindAll<Enemy>());
    }

    [Fact]
    public void The_guide_hand_shows_a_free_car_and_monsters_wait_until_one_has_left()
    {
        // Neither a long wait nor the button that shuffles the cars brings monsters.
        play.Wait(30);
        play.Tap("换位").Wait(0.5f);
        Assert.Empty(play.World.FindAll<Enemy>());

        var initialCount = ParkedCount;
        var guideHand = play.World.FindNode("Hand")!;
        play.Tap(guideHand).Wait(0.1f);
        Assert.Equal(initialCount - 1, ParkedCount);
        Assert.Null(play.World.FindNode("Hand"));
        play.Wait(1);
        Assert.NotEmpty(play.World.FindAll<Enemy>());
    }

    [Fact]
    public void A_slow_child_who_only_taps_where_the_guide_hand_points_keeps_the_castle()
    {
        const float reactionSeconds = 1.2f;
        while (Game.IsPlaying)
        {
            play.Until(() => Game.IsGuided || !Game.IsPlaying).Wait(reactionSeconds);
            if (Game.IsGuided) play.Tap(play.World.FindNode("Hand")!).Wait(0.1f);
        }
        Assert.InRange(Game.castle.Health, 80, 100);
    }

    [Fact]
    public void A_tap_on_an_empty_cannon_doesnt_hold_up_the_next_car()
    {
        play.Wait(1);
        // The car drives to a slot, becomes a cannon, and shoots until it has no shots left.
        var car = FreeCar!;
        play.Tap(car).Until(() => car.bulletsLeft == 0);
        play.Tap(car).Wait(1);
        var countBefore = ParkedCount;
        play.Tap(FreeCar!);
        Assert.Equal(countBefore - 1, ParkedCount);
    }

    [Fact]
    public void A_tapped_cannon_moves_to_a_free_slot_and_makes_room_for_the_next_car()
    {
        play.Wait(1);
        var firstCar = FreeCar!;
        play.Tap(firstCar).Wait(1.1f);
        var firstPosition = firstCar.Node.Position2D;
        play.Tap(firstCar).Wait(0.5f);
        var nextPosition = firstCar.Node.Position2D;
        Assert.True(Vector2.Distance(firstPosition, nextPosition) > 1);

        // Two cars fill the other slots, so the cannon can't move any more.
        for (var i = 0; i < 2; i++) play.Tap(FreeCar!).Wait(1.1f);
        play.Tap(firstCar).Wait(0.5f);
        Assert.Equal(nextPosition, firstCar.Node.Position2D);
        Assert.Contains(AllSlotsTaken, play.Texts);
    }

    [Fact]
    public void A_shot_flies_on_if_its_target_is_already_gone()
    {
        Game.levels.Play(2);
        play.Wait(3); // The first monster appears after 2 s. Only in the first level, it waits until a car has left.
        var monster = play.Get<Enemy>();
        var shot = Game.AddToLevel("Shot").Add(new Projectile { game = Game, isRocket = false, target = monster });
        monster.Node.Destroy();
        play.Wait(0.2f);
        // The shot began at (0, 0), and flies 13 units per second.
        var distanceFlown = shot.Node.Position2D.Length();
        Assert.InRange(distanceFlown, 2, 4);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: SendOffCar, Score: () => Game.levels.Next);

    /// <summary>Taps a car that can leave. If the list of levels is open, taps the next level instead.</summary>
    void SendOffCar(SimulatedChild child)
    {
        if (Game.IsPlaying) child.Tap(FreeCar);
        else child.Tap(play.World.FindByNameOrText($"Level {Game.levels.Next}"));
    }
}
