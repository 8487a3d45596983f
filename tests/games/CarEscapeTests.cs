using Whale.PlacementPuzzles.CarEscape;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class CarEscapeTests
{
    /// <summary>Seconds from a win until the cars of the next level are in place.</summary>
    const float SecondsToNextLevel = 2.5f;

    readonly Play play = Play.Open(new CarEscapeScene()).Tap("开始").Wait(1);

    DaGameManager Game => play.Get<DaGameManager>();
    List<DaCarController> Cars => play.World.FindAll<DaCarController>();
    DaCarController? FreeCar => Cars.Find(IsFree);

    [Fact]
    public void A_child_clears_level_after_level()
    {
        var child = new SimulatedChild(play);
        for (var level = 1; level <= 5; level++)
        {
            Assert.Contains($"第{level}关", play.Texts);
            var carCount = Cars.Count;
            Assert.Equal(CarsIn(level), carCount);
            var seconds = child.Play(120, () => child.Tap(FreeCar), until: () => Cars.Count == 0);
            var secondsPerCar = seconds / carCount;
            Assert.InRange(secondsPerCar, 0.7f, 2);
            AssertWon(level);
            play.Wait(SecondsToNextLevel);
        }
    }

    /// <summary>Returns the number of cars at the start of a level: 5, 8, 11 and so on, up to 80 from level 26 on.</summary>
    static int CarsIn(int level) => Math.Min(5 + 3 * (level - 1), 80);

    [Fact]
    public void The_cars_stand_around_the_middle_of_the_square()
    {
        var positions = new List<Vector2>();
        for (var round = 0; round < 20; round++)
        {
            positions.AddRange(Cars.Select(car => car.Node.Position2D));
            Game.Play();
        }
        var averagePosition = positions.Aggregate(Vector2.Add) / positions.Count;
        Assert.InRange(averagePosition.Length(), 0, 0.2f); // The middle of the square is at the origin, and a car is 0.5 units wide.
    }

    [Fact]
    public void Tapping_all_cars_in_turn_fails() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "CarEscape", againstBlindPlayer: "all objects in turn");

    [Fact]
    public void Every_board_can_be_cleared_even_after_a_child_has_tapped_all_cars()
    {
        const int lastTestedLevel = 28; // two levels after the number of cars has stopped growing
        for (var level = 1; level <= lastTestedLevel; level++)
        {
            Assert.Equal(CarsIn(level), Cars.Count);
            foreach (var car in Cars)
            {
                if (car) play.Tap(car).Wait(0.1f); // Several cars drive at the same time.
            }
            play.Until(() => Cars.Count == 0, TapFreeCar);
            AssertWon(level);
            play.Wait(SecondsToNextLevel);
        }

        void TapFreeCar()
        {
            var freeCar = FreeCar;
            if (freeCar) play.Tap(freeCar);
            play.Wait(0.2f);
        }
    }

    [Fact]
    public void A_car_stops_beside_another_one_and_drives_on_when_that_has_left()
    {
        Game.carGenerator.ClearPreviousCars();
        var car = ParkCar(-2, 0.25f, CarDirection.Right);
        var carInItsPath = ParkCar(2.25f, 0, CarDirection.Up);
        play.Tap(car).Wait(2);
        const float positionBesideOtherCar = 1.5f;
        Assert.Equal(positionBesideOtherCar, car.Node.Position2D.X, tolerance: 0.01f);

        play.Tap(carInItsPath).Wait(2).Tap(car).Wait(2);
        Assert.Empty(Cars);
    }

    [Fact]
    public void A_car_rolls_back_if_the_cars_would_block_each_other_forever()
    {
        Game.carGenerator.ClearPreviousCars();
        var car = ParkCar(-2, 0.25f, CarDirection.Right);
        ParkCar(2.25f, 0, CarDirection.Up); // is blocked by the next one
        ParkCar(2, 0.75f, CarDirection.Left); // is blocked by the next one
        ParkCar(1.25f, 1, CarDirection.Down); // would be blocked by the first one
        play.Tap(car).Wait(2);
        Assert.Equal(-2, car.Node.Position2D.X, tolerance: 0.01f);
    }

    DaCarController ParkCar(float x, float y, CarDirection direction)
    {
        var node = Game.carGenerator.Node.AddChild("Car").At(x, y);
        var car = node.Add(new DaCarController { game = Game });
        car.SetDirection(direction);
        play.Wait(1); // until the car has appeared
        return car;
    }

    [Fact]
    public void Authors_see_a_line_from_each_car_that_can_leave()
    {
        for (var round = 0; round < 10; round++)
        {
            var freeCars = Cars.Where(IsFree).Select(car => car.Node.Position);
            var lineStarts = play.Get<FreePaths>().Outlines.Select(line => line[0]);
            Assert.Equal(freeCars, lineStarts);
            Game.Play();
        }
    }

    [Fact]
    public void A_lost_level_can_be_repeated()
    {
        play.Wait(181); // The time limit is 180 s.
        Assert.Contains("00:00", play.Texts);
        play.Tap("再试一次").Wait(1);
        Assert.Contains("第1关", play.Texts);
        Assert.Equal(5, Cars.Count);
    }

    [Fact]
    public void The_back_key_leads_to_the_first_page()
    {
        play.Tap(Key.Escape).Wait(3);
        Assert.Empty(Cars);
        Assert.Contains("开始", play.Texts);
    }

    void AssertWon(int level) => Assert.Contains($"第{level}关完成！\n1.5秒后开始下一关...", play.Texts);

    /// <summary>Returns whether a parked car can leave without hitting another car.</summary>
    bool IsFree(DaCarController car) => !car.isMoving && !Cars.Exists(other => other != car && IsBlockedBy(car, other));

    /// <summary>Returns whether the other car stands in the car's path.</summary>
    static bool IsBlockedBy(DaCarController car, DaCarController other)
    {
        var isVertical = Park.IsVertical(car.currentDirection);
        var offset = other.Node.Position2D - car.Node.Position2D;
        var alongPath = isVertical ? offset.Y : offset.X;
        var sideways = isVertical ? offset.X : offset.Y;
        var drivesUpOrRight = car.currentDirection is CarDirection.Up or CarDirection.Right;
        var isAhead = drivesUpOrRight ? alongPath > 0 : alongPath < 0;

        // A car that stands across the path takes up its length there, and a parallel one only its width.
        var isParallel = Park.IsVertical(other.currentDirection) == isVertical;
        var widthOnPath = isParallel ? DaCarController.Size.X : DaCarController.Size.Y;
        var touchingDistance = (DaCarController.Size.X + widthOnPath) / 2;
        const float margin = 0.05f; // Cars may touch without blocking each other.
        return isAhead && MathF.Abs(sideways) < touchingDistance - margin;
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: child => child.Tap(FreeCar), Score: UpdateMostCarsGone);

    /// <summary>
    /// Returns the largest number of cars that have left so far, over all levels. Restarting a level doesn't lower it.
    /// </summary>
    float UpdateMostCarsGone()
    {
        // Each child has their own settings, so this number begins again at 0 when another child goes on playing.
        const string mostCarsGone = "MostCarsGone";
        var level = int.Parse(Game.levelText.Text.Trim('第', '关'));
        var carsUpToThisLevel = Enumerable.Range(1, level).Sum(CarsIn);
        var remainingCars = int.Parse(Game.carsText.Text);
        play.World.Settings.SetIfHigher(mostCarsGone, carsUpToThisLevel - remainingCars);
        return play.World.Settings.GetInt(mostCarsGone);
    }
}
