using Whale.PlacementPuzzles.CarEscape;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class CarEscapeTests
{
    readonly Play play = Play.Open(new CarEscapeScene()).Tap("开始").Wait(1);

    DaGameManager Game => play.Get<DaGameManager>();
    List<DaCarController> Cars => play.World.FindAll<DaCarController>();

    DaCarController? FreeCar => Cars.Find(IsFree);

    /// <summary>Returns whether a parked car can leave without hitting another car.</summary>
    bool IsFree(DaCarController car)
    {
        var isUpright = Park.IsUpright(car.currentDirection);
        var sign = car.currentDirection is CarDirection.Up or CarDirection.Right ? 1 : -1;
        return !car.isMoving && !Cars.Exists(other =>
        {
            var offset = other.Node.Position2D - car.Node.Position2D;
            var (along, aside) = isUpright ? (offset.Y, offset.X) : (offset.X, offset.Y);
            return other != car && along * sign > 0 && MathF.Abs(aside) < (Park.IsUpright(other.currentDirection) == isUpright ? 0.4f : 0.7f);
        });
    }

    /// <summary>Total number of cars that have left, over all levels. Restarting a level doesn't lower it.</summary>
    int MaxGone
    {
        get
        {
            var level = int.Parse(Game.levelText.Text[1..^1]);
            play.World.Settings.SetIfHigher("Most cars gone", level * (3 * level + 7) / 2 - int.Parse(Game.carsText.Text));
            return play.World.Settings.GetInt("Most cars gone");
        }
    }

    internal GameTrial GameTrial => new(play, child => child.Tap(FreeCar), () => MaxGone);

    [Fact]
    public void A_child_clears_level_after_level()
    {
        var child = new SimulatedChild(play);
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
    public void Tapping_all_cars_in_turn_fails() => Assert.True(BlindPlayerList.IsBeaten("all objects in turn", "CarEscape"));

    [Fact]
    public void Every_board_can_be_cleared_and_a_blocked_car_rolls_back()
    {
        for (var level = 1; level <= 28; level++)
        {
            Assert.Equal(Math.Min(5 + 3 * (level - 1), 80), Cars.Count);
            var homes = Cars.ToDictionary(car => car, car => car.Node.Position2D);
            play.Tap(Cars.Find(car => !IsFree(car))!).Wait(1.5f);
            Assert.Equal(homes, Cars.ToDictionary(car => car, car => car.Node.Position2D));
            play.Until(() => Cars.Count == 0, () =>
            {
                var free = FreeCar;
                if (free) play.Tap(free);
                play.Wait(0.2f);
            });
            Assert.Contains($"第{level}关完成！\n1.5秒后开始下一关...", play.Texts);
            play.Wait(2.5f);
        }
    }

    [Fact]
    public void A_lost_level_can_be_repeated_and_the_back_key_leads_to_the_start()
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
