using Whale.Dichoptic.FriendEggs;

namespace Whale.Tests.Games;

public class FriendEggsTests
{
    readonly Play play = Play.Open(new FriendEggsScene()).Tap("简单").Wait(0.5f).Tap("开始").Wait(0.6f);

    ZpEgg[] Eggs => play.Get<ZpGameManager>().eggPositions;
    ZpEgg Right => Eggs.Single(egg => egg.isCorrectEgg);
    Art? Wanted => play.Get<ZpAnimal>().look.Art;
    bool IsHatched => Eggs.Any(egg => egg.look.Art == Wanted);
    int Passed => int.Parse(play.Texts.First(text => text.StartsWith("通过了")).Split(' ')[1]);

    internal GameTrial GameTrial => new(play, child => child.Tap(IsHatched ? null : Right), () => int.Parse(play.Get<ZpGameManager>().levelText.Text.Split(' ')[1]))
    {
        IsOver = () => !play.Get<ZpGameManager>().IsPlaying,
    };

    [Fact]
    public void A_child_who_looks_passes_more_levels_in_a_minute_than_blind_taps()
    {
        var child = new SimulatedChild(play);
        Assert.InRange(Minute(() => child.Tap(IsHatched ? null : Right)), 20, 35);
        play.Wait(1);
        play.Tap("再玩一次").Wait(0.6f);
        var dice = new Dice(1);
        Assert.InRange(Minute(() => play.Tap(dice.Pick(Eggs)).Wait(0.2f)), 2, 15);

        int Minute(Action want)
        {
            child.Play(70, want, until: () => play.Texts.Contains("再玩一次"));
            play.Wait(1);
            return Passed;
        }
    }

    [Fact]
    public void The_wrong_eggs_become_more_similar_to_the_right_one()
    {
        for (var level = 1; level <= 25; level++)
        {
            Assert.Contains($"第 {level} 关", play.Texts);
            var wrong = Eggs.Where(egg => !egg.isCorrectEgg).Select(egg => egg.look.Art).ToList();
            Assert.Equal(level switch { <= 10 => 3, <= 20 => 2, _ => 0 }, wrong.Count(egg => egg == Friends.PinkEgg));
            Assert.DoesNotContain(Right.look.Art, wrong);
            play.Tap(Right).Wait(1.5f);
        }
    }

    [Fact]
    public void A_wrong_tap_while_the_right_egg_hatches_doesnt_affect_the_next_level()
    {
        play.Tap(Right).Wait(0.8f).Tap(Eggs.First(egg => !egg.isCorrectEgg)).Wait(0.3f);
        Assert.Contains("第 1 关", play.Texts);
        play.Until(() => play.Texts.Contains("第 2 关"));
        Assert.False(play.Get<ZpGameManager>().IsCoolingDown);
        Assert.Null(play.World.FindNode("Verdict"));
    }

    [Fact]
    public void Leaving_a_game_cancels_everything_that_was_due_in_it()
    {
        play.Tap(Right).Tap(Key.Escape).Tap("开始").Wait(0.5f);
        var animal = Wanted;
        play.Wait(3);
        Assert.Equal(animal, Wanted);
        Assert.Contains("第 1 关", play.Texts);
    }
}
