using Whale.Dichoptic.PairElimination;

namespace Whale.Tests.Games;

public class PairEliminationTests
{
    readonly Play play = Play.Open(new PairEliminationScene()).Tap("开始").Wait(1.2f);

    List<DxAnimal> Pier => play.World.FindAll<DxAnimal>().FindAll(animal => !animal.IsAboard);
    DxAnimal[] Pairs => [.. Pier.OrderBy(animal => animal.animalType)];

    internal GameTrial GameTrial => new(play, child => child.TapNext(Pairs.Where(animal => !animal.isSelected)), () => -Pier.Count);

    [Fact]
    public void A_child_fills_one_ship_after_another_and_blind_taps_leave_most_animals_behind()
    {
        var child = new SimulatedChild(play);
        var seconds = 0f;
        for (var level = 1; level <= 3; level++)
        {
            Assert.Contains($"第 {level} 关", play.Texts);
            Assert.All(Pier.GroupBy(animal => animal.animalType), pair => Assert.Equal(2, pair.Count()));
            Assert.Equal(36, Pier.Count);
            seconds = Pairs.Sum(Take);
            play.Wait(1);
            Assert.Contains("全部上船了！", play.Texts);
            play.Wait(2.5f);
        }
        Assert.InRange(seconds, 20, 60);

        play.Tap(Key.Escape).Tap("开始").Wait(1.2f);
        child.Play(seconds, child.TapBlindly);
        Assert.InRange(Pier.Count, 24, 36);

        float Take(DxAnimal animal) => child.Play(5, () => child.Tap(animal), until: () => animal.isSelected || animal.IsAboard);
    }

    [Fact]
    public void The_second_of_two_different_animals_stays_selected()
    {
        var pairs = Pairs;
        play.Tap(pairs[0]).Tap(pairs[2]).Wait(0.5f);
        Assert.Equal([pairs[2]], Pier.Where(animal => animal.isSelected));
        play.Tap(pairs[2]).Wait(0.5f);
        Assert.DoesNotContain(Pier, animal => animal.isSelected);
        play.Tap(pairs[2]).Tap(pairs[3]).Tap(pairs[3]).Wait(1);
        Assert.Equal(34, Pier.Count);
    }
}
