using Whale.PlacementPuzzles.CarPark;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class CarParkTests
{
    readonly Play play = Play.Open(new CarParkScene()).Tap("开始").Wait(0.5f);

    GameControl Game => play.Get<GameControl>();
    GridManager Grid => play.Get<GridManager>();
    Car? FreeCar => Grid.Cars.FirstOrDefault(car => Grid.FirstInDirection(car.cell, car.direction) == null);

    internal GameTrial GameTrial => new(play, SendOff, () => Game.levels.Next);

    /// <summary>Taps a car that can leave. If the list of levels is open, taps the next level instead.</summary>
    void SendOff(SimulatedChild child) => child.Tap(Game.IsPlaying ? FreeCar : play.World.FindVisible($"Level {Game.levels.Next}"));

    [Fact]
    public void A_slow_child_defends_the_castle_in_all_levels_and_blind_taps_lose_it()
    {
        play.Wait(1);
        for (var level = 1; level <= Level.Count; level++)
        {
            Assert.Contains($"Level {level}", play.Texts);
            var child = SimulatedChild.Slow(play, level);
            Assert.InRange(child.Play(100, () => child.Tap(FreeCar), until: () => !Game.IsPlaying), 10, 60);
            Assert.InRange(Game.castle.Health, 60, 100);
            play.Wait(2.5f).Tap(level < Level.Count ? "下一关" : "全部过关！").Wait(1);
        }
        Assert.Contains("选择关卡", play.Texts);

        for (var level = 10; level <= Level.Count; level++)
        {
            Game.levels.Play(level);
            var child = new SimulatedChild(play, level);
            child.Play(100, child.TapBlindly, until: () => !Game.IsPlaying);
            Assert.Equal(0, Game.castle.Health);
        }
        play.Wait(2.5f).Tap("再试一次").Wait(1);
        Assert.Equal(100, Game.castle.Health);
    }

    [Fact]
    public void Tapping_all_cars_in_turn_fails() => Assert.True(BlindPlayerList.IsBeaten("all objects in turn every 0.8 s", "CarPark"));

    [Fact]
    public void All_cars_can_leave_even_after_they_were_shuffled()
    {
        for (var level = 1; level <= Level.Count; level++)
        {
            Game.levels.Play(level);
            play.Wait(1);
            for (var shuffle = 0; shuffle < 5; shuffle++)
            {
                var left = Grid.Cars.ToList();
                while (left.RemoveAll(car => !left.Exists(other => Blocks(car, other))) > 0) { }
                Assert.Empty(left);
                play.Tap("换位").Wait(0.5f);
            }
        }

        static bool Blocks(Car car, Car other)
        {
            var (x, y) = (other.cell.X - car.cell.X, other.cell.Y - car.cell.Y);
            return x * car.direction.Y == 0 && y * car.direction.X == 0 && x * car.direction.X + y * car.direction.Y > 0;
        }
    }

    [Fact]
    public void A_blocked_car_rolls_back_and_all_cars_wait_for_a_free_slot()
    {
        play.Wait(1);
        var blocked = Grid.Cars.First(car => Grid.FirstInDirection(car.cell, car.direction) != null);
        var home = blocked.Node.Position2D;
        play.Tap(blocked).Wait(0.2f);
        Assert.NotEqual(home, blocked.Node.Position2D);
        var count = Grid.Cars.Count();
        play.Tap(FreeCar!).Wait(1.5f);
        Assert.Equal((home, count), (blocked.Node.Position2D, Grid.Cars.Count()));

        for (var i = 0; i < 4; i++) play.Tap(FreeCar!).Wait(1.1f);
        Assert.Equal(count - 3, Grid.Cars.Count());
        Assert.Contains("没有空位了，等一等！", play.Texts);
        play.Tap("车位").Tap(FreeCar!);
        Assert.DoesNotContain("没有空位了，等一等！", play.Texts);
        Assert.Equal(count - 4, Grid.Cars.Count());
        play.Tap(Key.Escape).Wait(10);
        Assert.Empty(play.World.FindAll<Enemy>());
    }

    [Fact]
    public void The_guide_hand_shows_a_free_car_and_monsters_wait_until_one_has_left()
    {
        play.Wait(30).Tap("换位").Wait(0.5f);
        Assert.Empty(play.World.FindAll<Enemy>());
        var count = Grid.Cars.Count();
        play.Tap(play.World.FindNode("Hand")!).Wait(0.1f);
        Assert.Equal(count - 1, Grid.Cars.Count());
        Assert.Null(play.World.FindNode("Hand"));
        play.Wait(1);
        Assert.NotEmpty(play.World.FindAll<Enemy>());
    }

    [Fact]
    public void A_tap_on_an_empty_cannon_doesnt_hold_up_the_next_car()
    {
        play.Wait(1);
        var cannon = FreeCar!;
        play.Tap(cannon).Until(() => cannon.bulletsLeft == 0).Tap(cannon).Wait(1);
        var count = Grid.Cars.Count();
        play.Tap(FreeCar!);
        Assert.Equal(count - 1, Grid.Cars.Count());
    }

    [Fact]
    public void A_shot_flies_on_if_its_target_is_already_gone()
    {
        Game.levels.Play(2);
        play.Wait(3);
        var monster = play.Get<Enemy>();
        var shot = Game.AddToLevel("Shot").Add(new Projectile { game = Game, isRocket = false, target = monster });
        monster.Node.Destroy();
        play.Wait(0.2f);
        Assert.InRange(shot.Node.Position2D.Length(), 2, 4);
    }
}
