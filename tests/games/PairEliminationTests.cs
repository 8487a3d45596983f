using Whale.Dichoptic.PairElimination;

namespace Whale.Tests.Games;

public class PairEliminationTests
{
    const int AnimalCount = 36;

    readonly Play play = Play.Open(new PairEliminationScene()).Tap("开始").Wait(1.2f);

    List<DxAnimal> AnimalsOnPier => play.World.FindAll<DxAnimal>().FindAll(animal => !animal.IsAboard);

    /// <summary>The animals on the pier, pair by pair.</summary>
    DxAnimal[] PairedAnimals => [.. AnimalsOnPier.OrderBy(animal => animal.animalType)];

    /// <summary>The score is negative, so that it rises when animals go aboard.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() =>
        new(play, Act: child => child.TapNext(PairedAnimals.Where(animal => !animal.isSelected)), Score: () => -AnimalsOnPier.Count);

    [Fact]
    public void A_child_fills_one_ship_after_another_and_blind_taps_leave_most_animals_behind()
    {
        var child = new SimulatedChild(play);
        var secondsOfLastLevel = 0f;
        for (var level = 1; level <= 3; level++)
        {
            Assert.Contains($"第 {level} 关", play.Texts);
            Assert.Equal(AnimalCount, AnimalsOnPier.Count);
            Assert.All(AnimalsOnPier.GroupBy(animal => animal.animalType), pair => Assert.Equal(2, pair.Count()));

            secondsOfLastLevel = 0;
            foreach (var animal in PairedAnimals) secondsOfLastLevel += PlayUntilTapped(animal);
            play.Wait(1);
            Assert.Contains("全部上船了！", play.Texts);
            play.Wait(2.5f);
        }
        Assert.InRange(secondsOfLastLevel, 20, 60);

        play.Tap(Key.Escape).Tap("开始").Wait(1.2f);
        child.Play(secondsOfLastLevel, child.TapBlindly);
        Assert.InRange(AnimalsOnPier.Count, 24, AnimalCount);

        // Lets the child tap an animal until it is selected or goes aboard. Returns the seconds that this takes.
        float PlayUntilTapped(DxAnimal animal) =>
            child.Play(5, () => child.Tap(animal), until: () => animal.isSelected || animal.IsAboard);
    }

    [Fact]
    public void The_second_of_two_different_animals_stays_selected()
    {
        var animals = PairedAnimals;
        var first = animals[0];
        var second = animals[2];
        var partnerOfSecond = animals[3];

        play.Tap(first).Tap(second).Wait(0.5f);
        Assert.Equal([second], AnimalsOnPier.Where(animal => animal.isSelected));

        play.Tap(second).Wait(0.5f);
        Assert.DoesNotContain(AnimalsOnPier, animal => animal.isSelected);

        // The last tap has no effect, because the animal is already on its way to the ship.
        play.Tap(second).Tap(partnerOfSecond).Tap(partnerOfSecond).Wait(1);
        Assert.Equal(AnimalCount - 2, AnimalsOnPier.Count);
    }
}
