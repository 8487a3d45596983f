using Whale.PlacementPuzzles.CarEscape;

namespace Whale.Tests.Games;

public class CarEscapeTests
{
    readonly Play play = Play.Open(new CarEscapeScene()).Tap("开始").Wait(1);

    List<DaCarController> Cars => play.World.FindAll<DaCarController>();

    /// <summary>As a child sees it: nobody stands before its nose.</summary>
    DaCarController? FreeCar => Cars.Find(car =>
    {
        var isUpright = Park.IsUpright(car.currentDirection);
        var sign = car.currentDirection is CarDirection.Up or CarDirection.Right ? 1 : -1;
        return !car.isMoving && !Cars.Exists(other =>
        {
            var way = other.Node.Position2D - car.Node.Position2D;
            var (along, aside) = isUpright ? (way.Y, way.X) : (way.X, way.Y);
            return other != car && along * sign > 0 && MathF.Abs(aside) < (Park.IsUpright(other.currentDirection) == isUpright ? 0.4f : 0.7f);
        });
    });

    internal Visit Visit => new(play, child => child.Tap(FreeCar), () => -Cars.Count);

    [Fact]
    public void A_child_clears_level_after_level()
    {
        var child = new Beginner(play);
        foreach (var (level, count) in new[] { (1, 5), (2, 8), (3, 11), (4, 14), (5, 17) })
        {
            Assert.Contains($"第{level}关", play.Texts);
            Assert.Equal(count, Cars.Count);
            Assert.InRange(child.Play(120, () => child.Tap(FreeCar), until: () => Cars.Count == 0), count * 0.7f, count * 2);
            Assert.Contains($"第{level}关完成！\n1.5秒后开始下一关...", play.Texts);
            play.Wait(2.5f);
        }
    }

    [Fact]
    public void Every_board_can_be_cleared_and_a_car_in_a_jam_comes_home()
    {
        var dice = new Dice(1);
        for (var level = 1; level <= 28; level++)
        {
            Assert.Equal(Math.Min(5 + 3 * (level - 1), 80), Cars.Count);
            var homes = Cars.ToDictionary(car => car, car => car.Node.Position2D);
            while (Cars.Count > 0)
            {
                var order = Cars; // Always in the same one, two cars can hinder each other for ever.
                dice.Shuffle(order);
                foreach (var car in order) play.Tap(car);
                for (var wait = 0; wait < 12 && Cars.Count > 0; wait++) play.Wait(0.25f);
                Assert.All(Cars, car => Assert.Equal(homes[car], car.Node.Position2D));
            }
            Assert.Contains($"第{level}关完成！\n1.5秒后开始下一关...", play.Texts);
            play.Wait(2.5f);
        }
    }

    [Fact]
    public void A_lost_level_is_one_tap_away_and_the_back_key_leads_to_the_start()
    {
        play.Wait(181);
        Assert.Contains("00:00", play.Texts);
        play.Tap("再试一次").Wait(1);
        Assert.Contains("第1关", play.Texts);
        Assert.Equal(5, Cars.Count);
        play.Tap(Key.Escape).Wait(3);
        Assert.Empty(Cars);
        Assert.Contains("开始", play.Texts);
    }
}
