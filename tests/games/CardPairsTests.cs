using Whale.Dichoptic.CardPairs;

namespace Whale.Tests.Games;

public class CardPairsTests
{
    const float TimeLimit = 180;

    readonly Play play = Play.Open(new CardPairsScene()).Tap("开始").Wait(1);

    List<LlkAnimalCard> Cards => play.World.FindAll<LlkAnimalCard>();

    /// <summary>All cards, pair by pair: the order in which the simulated child taps them.</summary>
    LlkAnimalCard[] PairedCards => [.. Cards.OrderBy(card => card.animalTypeId)];

    /// <summary>The score is negative, so that it rises when cards disappear.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() =>
        new(play, Act: child => child.TapNext(PairedCards.Where(card => !card.isSelected && !card.isMatched)), Score: () => -Cards.Count);

    [Fact]
    public void A_child_clears_one_level_after_another_and_blind_taps_clear_only_a_few()
    {
        (int Level, int AnimalCount, int CardCount)[] levels =
            [(1, 3, 6), (2, 4, 8), (3, 5, 10), (4, 6, 12), (5, 6, 14), (6, 6, 30), (7, 6, 30)];

        var child = new SimulatedChild(play);
        foreach (var (level, animalCount, cardCount) in levels)
        {
            Assert.Contains($"关卡: {level}", play.Texts);
            Assert.Equal(cardCount, Cards.Count);
            Assert.Equal(animalCount, Cards.Select(card => card.picture).Distinct().Count());

            var seconds = 0f;
            foreach (var card in PairedCards) seconds += PlayUntilTapped(card);
            var secondsPerCard = seconds / cardCount;
            Assert.InRange(secondsPerCard, 0.5f, 1.5f);
            play.Wait(3.5f); // until the next level has begun
        }

        play.Tap(Key.Escape).Tap("开始");
        child.Play(90, child.TapBlindly);
        const string levelLabel = "关卡: ";
        var levelText = play.Texts.Single(text => text.StartsWith(levelLabel));
        var reachedLevel = int.Parse(levelText[levelLabel.Length..]);
        Assert.InRange(reachedLevel, 1, 4);

        // Lets the child tap a card until it is selected or has found its partner. Returns the seconds that this takes.
        float PlayUntilTapped(LlkAnimalCard card) => child.Play(5, () => child.Tap(card), until: () => card.isSelected || card.isMatched);
    }

    [Fact]
    public void Two_different_animals_stay_and_are_deselected()
    {
        var cards = PairedCards;
        var card = cards[0];
        var partner = cards[1];
        var otherAnimal = cards[2];

        play.Tap(card).Wait(0.2f);
        Assert.True(card.isSelected);
        play.Tap(card).Wait(0.2f);
        Assert.False(card.isSelected);

        // The last two taps have no effect, because no card responds for a moment after a wrong pair.
        play.Tap(card).Tap(otherAnimal).Wait(0.2f).Tap(card).Tap(partner).Wait(1);
        Assert.DoesNotContain(Cards, other => other.isSelected);
        Assert.Equal(6, Cards.Count);

        play.Wait(1).Tap(card).Tap(partner).Wait(1);
        Assert.Equal(4, Cards.Count);
    }

    [Fact]
    public void A_lost_level_is_repeated_and_leaving_the_game_resets_it()
    {
        ClearFirstLevel();
        play.Wait(TimeLimit);
        Assert.Contains("游戏失败", play.Texts);
        play.Tap("再来一局").Wait(1);
        Assert.Contains("关卡: 2", play.Texts);
        Assert.Equal(8, Cards.Count);

        // The child leaves after the last pair, before the next level begins. That level never comes, and no clock runs out.
        TapAllPairs();
        play.Tap(Key.Escape).Wait(TimeLimit + 20);
        Assert.Contains("动物找朋友", play.Texts);
        play.Tap("开始").Wait(1);
        Assert.Contains("关卡: 1", play.Texts);
        Assert.Equal(6, Cards.Count);
    }

    /// <summary>Removes all cards of the first level, and waits for the second one.</summary>
    void ClearFirstLevel()
    {
        TapAllPairs();
        play.Wait(2.7f);
    }

    void TapAllPairs()
    {
        foreach (var card in PairedCards) play.Tap(card);
        play.Wait(0.8f);
    }
}
