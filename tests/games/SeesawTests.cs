using Whale.PlacementPuzzles.Seesaw;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class SeesawTests
{
    /// <summary>Seconds from the start until the first animals are in place.</summary>
    const float SecondsToFirstTurn = 0.6f;

    /// <summary>Seconds from an answer until the next animals are in place.</summary>
    const float SecondsToNextTurn = 2.6f;

    readonly Play play = Play.Open(new SeesawScene());

    KsGameManager Game => play.Get<KsGameManager>();
    KsUIManager Screens => play.Get<KsUIManager>();
    KsSeeSawController Seesaw => Game.seeSawController;
    int LeftCount => Seesaw.leftPlatform.Children.Count();
    int RightCount => Seesaw.rightPlatform.Children.Count();
    Button HeavierButton => LeftCount > RightCount ? Screens.leftAnimalButton : Screens.rightAnimalButton;
    Button LighterButton => LeftCount > RightCount ? Screens.rightAnimalButton : Screens.leftAnimalButton;
    bool IsPraised => IsVisible(Screens.successImage);
    bool IsCorrected => IsVisible(Screens.failImage);

    [Fact]
    public void The_side_with_more_animals_goes_down_and_is_the_right_answer()
    {
        play.Tap("开始").Wait(SecondsToFirstTurn);
        for (var turn = 0; turn < 18; turn++)
        {
            Assert.InRange(LeftCount, 1, 4);
            Assert.InRange(RightCount, 1, 4);
            Assert.NotEqual(LeftCount, RightCount);
            AssertButtonsShowAnimals();

            var isCorrect = turn % 3 > 0; // Every third answer is wrong.
            var heavierButton = HeavierButton;
            var answer = isCorrect ? heavierButton : LighterButton;
            play.Tap(answer);
            play.Tap(LighterButton).Wait(1); // This tap doesn't count, because the child has already answered.
            Assert.Equal(isCorrect, IsPraised);
            Assert.Equal(!isCorrect, IsCorrected);
            // After a wrong answer, the guide hand points to the right one.
            var expectedTarget = isCorrect ? null : heavierButton.Node;
            Assert.Equal(expectedTarget, play.World.Find<GuideHand>()?.Target);
            // The beam tilts by 12 degrees. To the right, that is 360 - 12.
            var expectedAngle = LeftCount > RightCount ? 12 : 348;
            Assert.Equal(expectedAngle, Seesaw.beam.LocalAngle, 2f);

            var correctsMistake = !isCorrect && turn % 2 == 0;
            if (correctsMistake)
            {
                play.Tap(heavierButton);
                Assert.False(IsCorrected);
                Assert.Null(play.World.Find<GuideHand>());
            }
            play.Wait(SecondsToNextTurn - 1);
        }
    }

    void AssertButtonsShowAnimals()
    {
        var leftAnimal = PictureOn(Screens.leftAnimalButton.Node);
        var rightAnimal = PictureOn(Screens.rightAnimalButton.Node);
        Assert.Equal(leftAnimal, PictureOn(Seesaw.leftPlatform));
        Assert.Equal(rightAnimal, PictureOn(Seesaw.rightPlatform));
        Assert.NotEqual(leftAnimal, rightAnimal);
    }

    [Fact]
    public void Tapping_the_same_animal_repeatedly_doesnt_win() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "Seesaw", againstBlindPlayer: "button 1 hammered");

    [Fact]
    public void A_tap_before_the_animals_are_in_place_is_no_answer()
    {
        play.Tap("开始").Tap(Screens.leftAnimalButton).Tap(Screens.rightAnimalButton).Wait(SecondsToFirstTurn);
        Assert.True(LeftCount > 0);
        AssertNoAnswer();
    }

    [Fact]
    public void The_back_key_ends_the_turn_and_the_next_one_is_new()
    {
        play.Tap("开始").Wait(1);
        play.Tap(Screens.leftAnimalButton).Tap(Key.Escape).Wait(SecondsToNextTurn);
        Assert.Contains("开始", play.Texts);
        Assert.Equal(0, LeftCount);
        Assert.Equal(0, RightCount);

        play.Tap("开始").Wait(SecondsToFirstTurn);
        play.Tap(Screens.leftAnimalButton).Tap(Key.Escape).Tap("开始");
        AssertNoAnswer();
        Assert.Equal(0, Seesaw.beam.LocalAngle, 1f);
        play.Wait(SecondsToFirstTurn);
        Assert.True(LeftCount > 0);
    }

    void AssertNoAnswer()
    {
        Assert.False(IsPraised);
        Assert.False(IsCorrected);
    }

    bool IsVisible(Art art) => play.World.FindAll<Picture>().Any(picture => picture.Art == art);

    static Art? PictureOn(Node holder) => holder.GetInChildren<Picture>()?.Art;

    /// <summary>The game has no points. The child has succeeded when all flowers are open and confetti falls.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: TapHeavierSide, Score: () => play.World.FindNode("Confetti") ? 1 : 0);

    /// <summary>
    /// The first animal on the left when the game last reacted to an answer. A new question has begun when another animal is there.
    /// </summary>
    Node? answeredAnimal;

    /// <summary>Answers each question once.</summary>
    void TapHeavierSide(SimulatedChild child)
    {
        var firstAnimal = Seesaw.leftPlatform.Children.FirstOrDefault();
        // The tap follows only after the child's reaction time, so the question isn't answered until the game reacts.
        if (IsPraised || IsCorrected) answeredAnimal = firstAnimal;
        if (firstAnimal && firstAnimal != answeredAnimal) child.Tap(HeavierButton);
    }
}
