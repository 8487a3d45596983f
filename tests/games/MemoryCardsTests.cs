using Whale.PlacementPuzzles.MemoryCards;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class MemoryCardsTests
{
    readonly Play play = Play.Open(new MemoryCardsScene());

    List<FcCard> Cards => play.World.FindAll<FcCard>().ToList();

    internal GameTrial GameTrial => new(play.Tap("开始").Wait(1), TurnCard, () => int.Parse(Game.levelText.Text[3..])) { Seconds = 300 };

    FcGameManager Game => play.Get<FcGameManager>();

    /// <summary>Turns over the card that matches an open card. If there is no such card, turns over any card.</summary>
    void TurnCard(SimulatedChild child)
    {
        if (play.World.Input.IsPointerDown) return;
        var hidden = Cards.FindAll(card => !card.isFlipped);
        var twin = hidden.Find(card => Cards.Exists(other => other != card && other.frontImage == card.frontImage && other.isFlipped));
        child.Tap(twin ? twin : hidden.FirstOrDefault());
    }

    [Fact]
    public void Turning_random_cards_is_much_slower() => Assert.True(BlindPlayerList.IsBeaten("random objects", "MemoryCards"));

    [Fact]
    public void Each_level_adds_a_pair_and_two_different_cards_turn_back()
    {
        play.Tap("开始");
        for (var level = 1; level <= 12; level++)
        {
            Assert.Contains($"关卡 {level}", play.Texts);
            var pairs = Cards.GroupBy(card => card.frontImage).Select(pair => pair.ToArray()).ToList();
            Assert.Equal(Math.Min(level + 2, 10), pairs.Count);
            Assert.All(pairs, pair => Assert.Equal(2, pair.Length));
            Assert.All(Cards, card => Assert.True(card.isFlipped));
            play.Wait(6.5f);
            Assert.DoesNotContain(Cards, card => card.isFlipped);

            play.Tap(pairs[0][0]).Tap(pairs[1][0]).Tap(pairs[2][0]);
            Assert.Equal(2, Cards.Count(card => card.isFlipped));
            play.Wait(2.5f);
            Assert.DoesNotContain(Cards, card => card.isFlipped);

            foreach (var pair in pairs) play.Tap(pair[0]).Tap(pair[0]).Tap(pair[1]).Wait(0.1f);
            Assert.All(Cards, card => Assert.True(card.isFlipped));
            play.Wait(1.5f);
        }
    }

    /// <summary>
    /// The cards stay open for five seconds after the last one has appeared. No confetti may cover them during this time.
    /// </summary>
    [Fact]
    public void All_cards_are_visible_for_their_full_time()
    {
        play.Tap("开始").Wait(6);
        foreach (var pair in Cards.GroupBy(card => card.frontImage).Select(pair => pair.ToArray())) play.Tap(pair[0]).Tap(pair[1]).Wait(0.1f);
        play.Until(() => Cards.Count == 8 && Cards.TrueForAll(card => card.Node.UniformScale >= 0.99f));
        Assert.Null(play.World.FindNode("Confetti"));
        play.Wait(4.65f);
        Assert.All(Cards, card => Assert.True(card.isFlipped));
        play.Wait(0.5f);
        Assert.All(Cards, card => Assert.False(card.isFlipped));
    }

    [Fact]
    public void No_card_can_be_turned_while_all_are_visible()
    {
        play.Tap("开始").Wait(1).Tap(Cards[0]).Tap(Cards[1]).Wait(5);
        Assert.DoesNotContain(Cards, card => card.isFlipped);
        play.Tap(Key.Escape).Wait(8);
        Assert.Empty(Cards);
        play.Tap("开始").Wait(1);
        Assert.Equal(6, Cards.Count);
    }
}
