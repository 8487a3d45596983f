using Whale.Dichoptic.CardPairs;

namespace Whale.Tests.Games;

public class CardPairsTests
{
    readonly Play play = Play.Open(new CardPairsScene()).Tap("开始").Wait(1);

    List<LlkAnimalCard> Cards => play.World.FindAll<LlkAnimalCard>();

    /// <summary>All cards, pair by pair: the order in which the simulated child taps them.</summary>
    LlkAnimalCard[] Pairs => [.. Cards.OrderBy(card => card.animalTypeId)];

    internal GameTrial GameTrial => new(play, child => child.TapNext(Pairs.Where(card => !card.isSelected && !card.isMatched)), () => -Cards.Count);

    [Fact]
    public void A_child_clears_level_after_level_and_blind_taps_only_a_few()
    {
        var child = new SimulatedChild(play);
        foreach (var (level, kinds, count) in new[] { (1, 3, 6), (2, 4, 8), (3, 5, 10), (4, 6, 12), (5, 6, 14), (6, 6, 30), (7, 6, 30) })
        {
            Assert.Contains($"关卡: {level}", play.Texts);
            Assert.Equal((kinds, count), (Cards.Select(card => card.animal).Distinct().Count(), Cards.Count));
            Assert.InRange(Pairs.Sum(Take), count * 0.5f, count * 1.5f);
            play.Wait(3.5f);
        }

        play.Tap(Key.Escape).Tap("开始");
        child.Play(90, child.TapBlindly);
        Assert.Single(play.Texts, text => text is "关卡: 1" or "关卡: 2" or "关卡: 3" or "关卡: 4");

        float Take(LlkAnimalCard card) => child.Play(5, () => child.Tap(card), until: () => card.isSelected || card.isMatched);
    }

    [Fact]
    public void Two_different_animals_stay_and_are_deselected()
    {
        var pairs = Pairs;
        var (item, other) = (pairs[0], pairs[2]);
        play.Tap(item).Wait(0.2f);
        Assert.True(item.isSelected);
        play.Tap(item).Wait(0.2f);
        Assert.False(item.isSelected);
        play.Tap(item).Tap(other).Wait(0.2f).Tap(item).Tap(pairs[1]).Wait(1);
        Assert.DoesNotContain(Cards, card => card.isSelected);
        Assert.Equal(6, Cards.Count); // The last two taps had no effect, because no card responds for a moment after a wrong pair.
        play.Wait(1).Tap(item).Tap(pairs[1]).Wait(1);
        Assert.Equal(4, Cards.Count);
    }

    [Fact]
    public void A_lost_level_is_repeated_and_leaving_the_game_resets_it()
    {
        TakeAll();
        play.Wait(180);
        Assert.Contains("游戏失败", play.Texts);
        play.Tap("再来一局").Wait(1);
        Assert.Contains("关卡: 2", play.Texts);
        Assert.Equal(8, Cards.Count);

        TakeAll();
        play.Tap(Key.Escape).Wait(200);
        Assert.Contains("动物找朋友", play.Texts);
        play.Tap("开始").Wait(1);
        Assert.Contains("关卡: 1", play.Texts);
        Assert.Equal(6, Cards.Count);

        void TakeAll()
        {
            foreach (var card in Pairs) play.Tap(card);
            play.Wait(0.8f);
            if (play.Texts.Contains("关卡: 1")) play.Wait(2.7f);
        }
    }
}
