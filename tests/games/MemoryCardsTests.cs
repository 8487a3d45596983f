using Whale.PlacementPuzzles.MemoryCards;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class MemoryCardsTests
{
    readonly Play play = Play.Open(new MemoryCardsScene());

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() =>
        new(play.Tap("开始").Wait(1), Act: TurnCard, Score: () => int.Parse(Game.levelText.Text.Split(' ')[^1])) { Seconds = 300 };

    FcGameManager Game => play.Get<FcGameManager>();
    List<FcCard> Cards => play.World.FindAll<FcCard>();

    /// <summary>The cards, grouped by their pictures.</summary>
    List<FcCard[]> Pairs => Cards.GroupBy(card => card.frontImage).Select(pair => pair.ToArray()).ToList();

    [Fact]
    public void Each_level_adds_a_pair_and_two_different_cards_turn_back()
    {
        play.Tap("开始");
        for (var level = 1; level <= 12; level++)
        {
            Assert.Contains($"关卡 {level}", play.Texts);
            var pairs = Pairs;
            Assert.Equal(Math.Min(level + 2, 10), pairs.Count);
            Assert.All(pairs, pair => Assert.Equal(2, pair.Length));
            AssertAllOpen();
            play.Wait(6.5f); // The child can look at the cards for at most 5 s after they have been dealt.
            AssertAllClosed();

            // The third card can't be turned while two different cards are open.
            play.Tap(pairs[0][0]).Tap(pairs[1][0]).Tap(pairs[2][0]);
            Assert.Equal(2, Cards.Count(IsFaceUp));
            play.Wait(2.5f);
            AssertAllClosed();

            // A second tap on the same card changes nothing.
            foreach (var pair in pairs) play.Tap(pair[0]).Tap(pair[0]).Tap(pair[1]).Wait(0.1f);
            AssertAllOpen();
            play.Wait(1.5f);
        }
    }

    [Fact]
    public void Turning_random_cards_is_much_slower() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "MemoryCards", againstBlindPlayer: "random objects");

    /// <summary>
    /// In the second level, the cards stay open for 4.7 seconds after the last one has appeared. No confetti may cover them during this
    /// time.
    /// </summary>
    [Fact]
    public void All_cards_are_visible_for_their_full_time()
    {
        play.Tap("开始").Wait(6);
        foreach (var pair in Pairs) play.Tap(pair[0]).Tap(pair[1]).Wait(0.1f);

        const int cardsInSecondLevel = 8;
        play.Until(() => Cards.Count == cardsInSecondLevel && Cards.TrueForAll(card => card.Node.UniformScale >= 0.99f));
        Assert.Null(play.World.FindNode("Confetti"));
        play.Wait(4.65f);
        AssertAllOpen();
        play.Wait(0.5f);
        AssertAllClosed();
    }

    [Fact]
    public void No_card_can_be_turned_while_all_are_visible()
    {
        play.Tap("开始").Wait(1);
        play.Tap(Cards[0]).Tap(Cards[1]).Wait(5);
        AssertAllClosed();

        play.Tap(Key.Escape).Wait(8);
        Assert.Empty(Cards);
        play.Tap("开始").Wait(1);
        Assert.Equal(6, Cards.Count);
    }

    static bool IsFaceUp(FcCard card) => card.isFlipped;

    void AssertAllOpen() => Assert.All(Cards, card => Assert.True(IsFaceUp(card)));
    void AssertAllClosed() => Assert.All(Cards, card => Assert.False(IsFaceUp(card)));

    /// <summary>Turns over the card that matches an open card. If there is no such card, turns over any card.</summary>
    void TurnCard(SimulatedChild child)
    {
        if (play.World.Input.IsPointerDown) return; // The child's previous tap isn't over yet.
        var openPictures = Cards.Where(IsFaceUp).Select(card => card.frontImage).ToList();
        var closedCards = Cards.FindAll(card => !IsFaceUp(card));
        var matchingCard = closedCards.Find(card => openPictures.Contains(card.frontImage));
        if (matchingCard) child.Tap(matchingCard);
        else child.Tap(closedCards.FirstOrDefault());
    }
}
