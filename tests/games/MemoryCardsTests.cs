using Whale.PlacementPuzzles.MemoryCards;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class MemoryCardsTests
{
    /// <summary>Seconds from the start of a level until all its cards have been dealt, shown and turned face down.</summary>
    const float SecondsUntilClosed = 6.5f;

    readonly Play play = Play.Open(new MemoryCardsScene()).Tap("开始");

    List<FcCard> Cards => play.World.FindAll<FcCard>();

    /// <summary>The cards, grouped by their pictures.</summary>
    List<FcCard[]> Pairs => Cards.GroupBy(card => card.frontImage).Select(pair => pair.ToArray()).ToList();

    static bool IsFaceUp(FcCard card) => card.isFlipped;

    void AssertAllOpen() => Assert.All(Cards, card => Assert.True(IsFaceUp(card)));
    void AssertAllClosed() => Assert.All(Cards, card => Assert.False(IsFaceUp(card)));

    [Fact]
    public void Each_level_adds_a_pair_up_to_ten()
    {
        for (var level = 1; level <= 12; level++)
        {
            Assert.Contains($"关卡 {level}", play.Texts);
            var expectedPairs = Math.Min(level + 2, 10);
            Assert.Equal(expectedPairs, Pairs.Count);
            Assert.All(Pairs, pair => Assert.Equal(2, pair.Length));

            AssertAllOpen();
            play.Wait(SecondsUntilClosed);
            AssertAllClosed();

            TurnAllPairs();
            AssertAllOpen();
            play.Wait(1.5f); // until the next level begins
        }
    }

    void TurnAllPairs()
    {
        foreach (var pair in Pairs)
        {
            play.Tap(pair[0]);
            play.Tap(pair[1]).Wait(0.1f);
        }
    }

    [Fact]
    public void Two_different_cards_turn_back_and_no_third_one_can_be_turned_meanwhile()
    {
        play.Wait(SecondsUntilClosed);
        var pairs = Pairs;
        play.Tap(pairs[0][0]);
        play.Tap(pairs[1][0]);
        play.Tap(pairs[2][0]);
        Assert.Equal(2, Cards.Count(IsFaceUp));

        play.Wait(2.5f);
        AssertAllClosed();
    }

    [Fact]
    public void A_card_that_is_still_turning_back_can_be_turned_again()
    {
        play.Wait(SecondsUntilClosed);
        var card = Pairs[0][0];
        var otherCard = Pairs[1][0];
        play.Tap(card);
        play.Tap(otherCard);
        play.Until(() => !IsFaceUp(card));
        play.Tap(card).Wait(1);
        Assert.True(card.IsFrontVisible);
        Assert.False(otherCard.IsFrontVisible);
    }

    [Fact]
    public void A_second_tap_on_an_open_card_changes_nothing()
    {
        play.Wait(SecondsUntilClosed);
        var pair = Pairs[0];
        play.Tap(pair[0]);
        play.Tap(pair[0]);
        play.Tap(pair[1]).Wait(2.5f);
        Assert.Equal(pair, Cards.Where(IsFaceUp));
    }

    [Fact]
    public void Turning_random_cards_is_much_slower() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "MemoryCards", againstBlindPlayer: "random objects");

    /// <summary>
    /// In the second level, the cards stay open for 4.7 seconds after the last one has appeared. During this time, the confetti for the
    /// first level must not cover them.
    /// </summary>
    [Fact]
    public void All_cards_are_visible_for_their_full_time()
    {
        const int cardsInSecondLevel = 8;
        play.Wait(SecondsUntilClosed);
        TurnAllPairs();
        play.Until(() => Cards.Count == cardsInSecondLevel && Cards.TrueForAll(HasAppeared));
        Assert.Null(play.World.FindNode("Confetti"));

        play.Wait(4.65f);
        AssertAllOpen();
        play.Wait(0.5f);
        AssertAllClosed();

        static bool HasAppeared(FcCard card) => card.Node.UniformScale >= 0.99f;
    }

    [Fact]
    public void No_card_can_be_turned_while_all_are_visible()
    {
        play.Wait(1);
        var pairs = Pairs;
        play.Tap(pairs[0][0]);
        play.Tap(pairs[1][0]);
        play.Wait(2); // If these taps counted, the two different cards would have turned back by now.
        AssertAllOpen();
        play.Wait(3);
        AssertAllClosed();
    }

    [Fact]
    public void A_pause_hides_the_cards_and_leaves_the_child_the_same_time_to_look_at_them()
    {
        const float secondsBeforePause = 2;
        const float secondsAfterPause = 1;
        play.Wait(secondsBeforePause);
        Assert.All(Cards, card => Assert.True(card.IsFrontVisible));
        play.Tap(Key.Escape).Wait(60);
        Assert.All(Cards, card => Assert.False(card.IsFrontVisible));

        play.Tap("继续").Wait(secondsAfterPause);
        Assert.All(Cards, card => Assert.True(card.IsFrontVisible));
        play.Wait(SecondsUntilClosed - secondsBeforePause - secondsAfterPause);
        AssertAllClosed();
    }

    [Fact]
    public void Leaving_a_round_removes_the_cards_and_the_next_one_begins_with_three_pairs()
    {
        play.Wait(SecondsUntilClosed);
        play.Tap(Key.Escape).Wait(0.5f); // pauses the round
        play.Tap(Key.Escape).Wait(8); // leaves it
        Assert.Empty(Cards); // No new cards have appeared meanwhile.

        play.Tap("开始").Wait(1);
        Assert.Equal(6, Cards.Count);
    }

    [Fact]
    public void A_single_tap_on_restart_keeps_the_level()
    {
        play.Wait(SecondsUntilClosed);
        TurnAllPairs();
        play.Wait(3).Tap(Key.Escape).Wait(0.5f);
        play.Tap("重新开始").Wait(1);
        Assert.Contains("关卡 2", play.Texts);
        play.Tap("重新开始").Wait(1);
        Assert.Contains("关卡 1", play.Texts);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        play.Wait(1);
        return new(play, Act: TurnCard, Score: ReadLevel) { Seconds = 300 };
    }

    /// <summary>Returns the level that the screen shows, such as 3 for "关卡 3".</summary>
    float ReadLevel()
    {
        var text = play.Get<FcGameManager>().levelText.Text;
        return int.Parse(text.Split(' ')[^1]);
    }

    /// <summary>Turns over the card that matches an open card. If there is no such card, turns over any card.</summary>
    void TurnCard(SimulatedChild child)
    {
        if (play.World.Input.IsPointerHeld) return; // The child's previous tap isn't over yet.
        var openPictures = Cards.Where(IsFaceUp).Select(card => card.frontImage).ToList();
        var closedCards = Cards.FindAll(card => !IsFaceUp(card));
        if (closedCards.Count == 0) return;
        var matchingCard = closedCards.Find(card => openPictures.Contains(card.frontImage));
        child.Tap(matchingCard ? matchingCard : closedCards[0]);
    }
}
