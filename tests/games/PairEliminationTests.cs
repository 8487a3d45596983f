using Whale.Dichoptic.PairElimination;

namespace Whale.Tests.Games;

public class PairEliminationTests
{
    const int AnimalCount = 36;

    /// <summary>Seconds until all animals of a level have appeared.</summary>
    const float SecondsToAppear = 1.2f;

    readonly Play play = Play.Open(new PairEliminationScene()).Tap("开始").Wait(SecondsToAppear);

    List<DxAnimal> AnimalsOnPier => play.World.FindAll<DxAnimal>().FindAll(animal => !animal.IsAboard);

    /// <summary>The animals on the pier, pair by pair.</summary>
    DxAnimal[] PairedAnimals => [.. AnimalsOnPier.OrderBy(animal => animal.animalType)];

    [Fact]
    public void A_child_fills_one_ship_after_another_and_blind_taps_leave_most_animals_behind()
    {
        var child = new SimulatedChild(play);
        var secondsOfLastLevel = 0f;
        for (var level = 1; level <= 3; level++)
        {
            Assert.Contains($"第 {level} 关", play.Texts);
            AssertPierIsFullOfPairs();
            secondsOfLastLevel = FillShip(child);
            play.Wait(1);
            Assert.Contains("全部上船了！", play.Texts);
            play.Wait(2.5f); // until the next level begins
        }
        Assert.InRange(secondsOfLastLevel, 20, 60);

        play.Tap(Key.Escape);
        play.Tap("开始").Wait(SecondsToAppear);
        child.Play(secondsOfLastLevel, child.TapBlindly);
        Assert.InRange(AnimalsOnPier.Count, 24, AnimalCount);
    }

    void AssertPierIsFullOfPairs()
    {
        Assert.Equal(AnimalCount, AnimalsOnPier.Count);
        var pairs = AnimalsOnPier.GroupBy(animal => animal.animalType);
        Assert.All(pairs, pair => Assert.Equal(2, pair.Count()));
    }

    /// <summary>Lets the child tap one animal after another. Returns the seconds that this takes.</summary>
    float FillShip(SimulatedChild child)
    {
        var totalSeconds = 0f;
        foreach (var animal in PairedAnimals)
        {
            // The first animal of a pair is selected, and with the second one, both go aboard.
            totalSeconds += child.Play(5, () => child.Tap(animal), until: () => animal.isSelected || animal.IsAboard);
        }
        return totalSeconds;
    }

    [Fact]
    public void The_second_of_two_different_animals_stays_selected()
    {
        var animals = PairedAnimals;
        var animal = animals[0];
        var stranger = animals[2];
        play.Tap(animal);
        play.Tap(stranger).Wait(0.5f);
        Assert.Equal([stranger], AnimalsOnPier.Where(IsSelected));
    }

    [Fact]
    public void A_second_tap_on_an_animal_deselects_it_unless_the_tap_comes_at_once()
    {
        var animal = PairedAnimals[0];
        play.Tap(animal).Wait(0.5f);
        play.Tap(animal).Wait(1);
        Assert.True(animal.isSelected);

        play.Tap(animal).Wait(0.5f);
        Assert.DoesNotContain(AnimalsOnPier, IsSelected);
    }

    [Fact]
    public void A_tap_on_an_animal_on_its_way_to_the_ship_has_no_effect()
    {
        var animals = PairedAnimals;
        play.Tap(animals[0]);
        play.Tap(animals[1]);
        play.Tap(animals[1]).Wait(1);
        Assert.Equal(AnimalCount - 2, AnimalsOnPier.Count);
    }

    static bool IsSelected(DxAnimal animal) => animal.isSelected;

    /// <summary>The score is negative, so that it rises when animals go aboard.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: TapNextAnimal, Score: () => -AnimalsOnPier.Count);

    void TapNextAnimal(SimulatedChild child)
    {
        var remainingAnimals = PairedAnimals.Where(animal => !animal.isSelected);
        child.TapNext(remainingAnimals);
    }
}
