using Whale.Dichoptic.CardPairs;

namespace Whale.Tests.Games;

public class CardPairsTests
{
    const float TimeLimit = 180;

    readonly Play play = Play.Open(new CardPairsScene()).Tap("开始").Wait(1);

    List<LlkAnimalCard> Cards => play.World.FindAll<LlkAnimalCard>();

    /// <summary>All cards, pair by pair: the order in which the simulated child taps them.</summary>
    LlkAnimalCard[] PairedCards => [.. Cards.OrderBy(card => card.animalTypeId)];

    [Fact]
    public void A_child_clears_one_level_after_another()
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

        // Lets the child tap a card until it is selected or has found its partner. Returns the seconds that this takes.
        float PlayUntilTapped(LlkAnimalCard card) => child.Play(5, () => child.Tap(card), until: () => card.isSelected || card.isMatched);
    }

    [Fact]
    public void Blind_taps_clear_only_a_few_levels()
    {
        var child = new SimulatedChild(play);
        child.Play(90, child.TapBlindly);
        const string levelLabel = "关卡: ";
        var levelText = play.Texts.Single(text => text.StartsWith(levelLabel));
        var reachedLevel = int.Parse(levelText[levelLabel.Length..]);
        Assert.InRange(reachedLevel, 1, 4);
    }

    [Fact]
    public void A_double_tap_selects_a_card_and_a_later_tap_deselects_it()
    {
        var card = Cards[0];
        play.Tap(card).Wait(0.2f).Tap(card).Wait(0.2f);
        Assert.True(card.isSelected);
        play.Wait(1).Tap(card);
        Assert.False(card.isSelected);
    }

    [Fact]
    public void After_two_different_animals_the_child_can_go_on_at_once()
    {
        var cards = PairedCards;
        var card = cards[0];
        var partner = cards[1];
        var otherAnimal = cards[2];

        play.Tap(card).Tap(otherAnimal);
        Assert.DoesNotContain(Cards, other => other.isSelected);
        play.Tap(card).Tap(partner).Wait(1);
        Assert.Equal(4, Cards.Count);
    }

    [Fact]
    public void A_lost_level_is_repeated()
    {
        TapAllPairs();
        play.Wait(2.7f); // until the second level has begun
        play.Wait(TimeLimit);
        Assert.DoesNotContain("游戏失败", play.Texts); // The child first sees that the time is up.
        TapAllPairs(); // too late
        Assert.Equal(8, Cards.Count);
        play.Wait(1);
        Assert.Contains("游戏失败", play.Texts);
        play.Tap("再来一局").Wait(1);
        Assert.Contains("关卡: 2", play.Texts);
        Assert.Equal(8, Cards.Count);
    }

    [Fact]
    public void A_child_who_leaves_between_two_levels_begins_again_with_the_first_one()
    {
        TapAllPairs();
        // The second level would begin now, and its time would run out.
        play.Tap(Key.Escape).Wait(TimeLimit + 20);
        Assert.Contains("动物找朋友", play.Texts);
        play.Tap("开始").Wait(1);
        Assert.Contains("关卡: 1", play.Texts);
        Assert.Equal(6, Cards.Count);
    }

    void TapAllPairs()
    {
        foreach (var card in PairedCards) play.Tap(card);
        play.Wait(0.8f);
    }

    /// <summary>The score is negative, so that it rises when cards disappear.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: TapNextCard, Score: () => -Cards.Count);

    void TapNextCard(SimulatedChild child)
    {
        var untappedCards = PairedCards.Where(card => !card.isSelected && !card.isMatched);
        child.TapNext(untappedCards);
    }
}
